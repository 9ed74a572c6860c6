#include "tests/client/outside/Readers.h"

#include <chrono>
#include <cstdlib>
#include <map>
#include <thread>

#include "client/data/CSVReader.h"
#include "client/net/NetworkUtilFunctions.h"
#include "client/net/Results.h"
#include "client/records/CharacterInformation.h"
#include "client/records/UserInfo.h"
#include "client/settings/BuildVersion.h"
#include "engine/base/Log.h"
#include "engine/base/Text.h"
#include "engine/core/World.h"
#include "engine/draw/Atlas.h"
#include "engine/draw/TextLayout.h"
#include "engine/motion/Controller.h"
#include "engine/sound/Decoder.h"
#include "engine/sound/SoundClip.h"
#include "engine/store/Bundle.h"
#include "engine/store/Json.h"
#include "engine/web/Http.h"
#include "tests/engine/store/FilesInMemory.h"
#include "tests/engine/web/LocalServer.h"

using namespace game;

namespace {

// Loads the bytes as an asset of this kind. If `mayBeSeveral`, a form feed begins the next file; the files can refer to
// each other by the names "first", "second", "third" and so on.
void load(const std::string& kind, const std::string& ending, const std::string& bytes, bool mayBeSeveral = false) {
    auto source = std::make_shared<FilesInMemory>();
    const std::string folder = AssetKind::find(kind)->folder + "/";
    size_t from = 0;
    for (const char* name : {"first", "second", "third", "fourth", "fifth"}) {
        const size_t end = mayBeSeveral ? bytes.find('\f', from) : bytes.npos;
        source->files[folder + name + ending] = bytes.substr(from, end - from);
        if (end == bytes.npos) break;
        from = end + 1;
    }
    source->files["atlases/first.0.png"] = Image(64, 32).png();
    content::add(source);
    if (Asset* asset = findAsset(kind, "first")) asset->loadRest();
    content::remove(source);
    source.reset();
    World::reset();
}

void readImage(std::string bytes) {
    auto size = Image::sizeOf(bytes);
    auto image = Image::decode(bytes);
    if (image && (!size || size->width != image->width || size->height != image->height)) std::abort();
}

void readSound(std::string bytes) {
    SoundClip clip("first", std::move(bytes));
    auto decoder = Decoder::open(*clip.file());
    std::vector<int16_t> samples(44100);
    for (int i = 0; i < 20; i++)
        if (decoder->read(samples.data(), samples.size()) < samples.size()) decoder->rewind();
}

void readBundle(std::string bytes) {
    Ref<Bundle> bundle = Bundle::openBytes("first", std::move(bytes));
    if (!bundle) return;
    for (auto& path : bundle->paths()) bundle->read(path);
    bundle->close(Bundle::Taken::Goes);
}

void readManifest(std::string bytes) {
    BundleManifest manifest;
    if (!tryFromJson(bytes, manifest)) return;
    int tried = 0;
    for (auto& [bundle, needs] : manifest.needs)
        if (tried++ < 10) manifest.allDependencies(bundle);
}

void readJson(std::string bytes) {
    DefaultResult answer;
    UserInfo user;
    OrderedMap<std::string, Shared<CharacterInformation>> heroes;
    tryFromJson(bytes, answer);
    tryFromJson(bytes, user);
    if (tryFromJson(bytes, heroes)) toJson(heroes);
}

void readAnswer(std::string bytes) { readJson(NetworkUtilFunctions::DecodeString(bytes, "key")); }

void readText(std::string bytes) {
    for (TextOverflow overflow : {TextOverflow::Shrink, TextOverflow::Clamp}) {
        TextLayout layout;
        layout.set(bytes, {.overflow = overflow}, {300, 100});
        layout.linkAt({10, -10});
    }
}

void readTable(std::string bytes) {
    auto table = CSVReader::LoadCSV(std::move(bytes));
    if (!table) return;
    for (int row = 0; row < table->ROWS(); row++) {
        table->GetDataInt(row, "id");
        for (auto [key, value] : CSVRow(table, row)) table->GetData(row, key);
    }
    table->ToString();
}

// Reads `bytes` as the body of a server's reply. The first byte chooses the encoding.
void readReply(std::string bytes) {
    static std::string body;
    static LocalServer server([](const Caller& caller) {
        static const char* encodings[] = {"gzip", "gzip, gzip", "deflate", "identity"};
        const char* encoding = encodings[body.empty() ? 0 : static_cast<uint8_t>(body[0]) % 4];
        caller.reply(body.empty() ? "" : body.substr(1), format("Content-Encoding: {0}\r\n", encoding));
    });
    body = std::move(bytes);
    HttpReply reply({.address = server.address(), .headers = {{"Accept-Encoding", "gzip, deflate"}}});
    while (!reply.isDone()) {
        std::this_thread::sleep_for(std::chrono::microseconds(200)); // frames hold a lock that the network thread needs
        World::frame(0.001);
    }
}

} // namespace

const std::vector<std::pair<std::string, void (*)(std::string bytes)>>& outsideReaders() {
    static const std::vector<std::pair<std::string, void (*)(std::string)>> all = {
        {"image", readImage},
        {"sound", readSound},
        {"shader", [](std::string bytes) { load("shader", ".glsl", bytes); }},
        {"material", [](std::string bytes) { load("material", ".material", bytes); }},
        {"atlas", [](std::string bytes) { load("atlas", ".atlas", bytes); }},
        {"borders", [](std::string bytes) { Atlas::readPictures({}, bytes); }},
        {"controller", [](std::string bytes) { load("controller", ".txt", bytes, true); }},
        {"clip", [](std::string bytes) { load("clip", ".txt", bytes); }},
        {"model", [](std::string bytes) { load("model", ".glb", bytes); }},
        {"template", [](std::string bytes) { load("template", ".txt", bytes, true); }},
        {"bundle", readBundle},
        {"bundlelist", [](std::string bytes) { BuildVersion::Read(bytes); }},
        {"manifest", readManifest},
        {"json", readJson},
        {"answer", readAnswer},
        {"table", readTable},
        {"text", readText},
        {"reply", readReply},
    };
    return all;
}

// Called by the fuzzer with each input. The environment variable READER names the reader to test.
extern "C" int LLVMFuzzerTestOneInput(const uint8_t* data, size_t size) {
    static void (*const read)(std::string) = [] {
        log::setConsole(false);
        for (auto& [name, reader] : outsideReaders())
            if (const char* wanted = std::getenv("READER"); wanted && name == wanted) return reader;
        std::abort();
    }();
    try {
        read(std::string(reinterpret_cast<const char*>(data), size));
    } catch (const Error&) {}
    return 0;
}
