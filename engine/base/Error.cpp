#include "engine/base/Error.h"

#include <cxxabi.h>

#include <cstdlib>
#include <typeinfo>

#include "engine/base/Shared.h"
#include "engine/base/TypeName.h"

namespace engine {

std::string readableName(const std::type_info& type) {
    int status = 0;
    char* plain = abi::__cxa_demangle(type.name(), nullptr, nullptr, &status);
    std::string name = plain ? plain : type.name();
    std::free(plain);
    return name.starts_with("engine::") ? name.substr(8) : name;
}

std::string typeIn(std::string signature) { // `signature` is for example "... [T = game::Label]"
    signature.erase(0, signature.rfind(" = ") + 3);
    signature.pop_back();
    signature.erase(0, signature.find_last_of(':', signature.find('<')) + 1);
    return signature;
}

void failOnMissingRecord(const char* signature) {
    throw MissingReferenceError("A record of the type " + typeIn(signature) + " is missing");
}

std::string describeCurrentError() {
    const std::type_info* type = abi::__cxa_current_exception_type();
    if (!type) return "No error";
    try {
        throw;
    } catch (const std::exception& error) {
        return readableName(*type) + ": " + error.what();
    } catch (const std::string& text) {
        return text;
    } catch (const char* text) {
        return text ? text : "";
    } catch (...) {
        return "An error of the type " + readableName(*type);
    }
}

} // namespace engine
