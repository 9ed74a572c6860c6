#pragma once

#include <stdexcept>
#include <string>

namespace engine {

// The base class of all exceptions that the engine and the game throw. An exception that nobody catches is logged, and
// ends only the hook, operation, task or callback that threw it. Each kind is a class of its own, so that callers can
// catch only what they expect.
class Error : public std::runtime_error {
public:
    using std::runtime_error::runtime_error;
};

class FormatError : public Error {
    using Error::Error;
};
class RangeError : public Error {
    using Error::Error;
};
class DuplicateKeyError : public Error {
    using Error::Error;
};
class MissingKeyError : public Error {
    using Error::Error;
};
class IndexError : public Error {
    using Error::Error;
};
class ArgumentError : public Error {
    using Error::Error;
};
class NotImplementedError : public Error {
    using Error::Error;
};
class MissingReferenceError : public Error { // a null Ref or Shared was used
    using Error::Error;
};

// Describes the exception that the surrounding catch block handles, whatever its class.
std::string describeCurrentError();

} // namespace engine
