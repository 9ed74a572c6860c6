#pragma once

#include <stdexcept>
#include <string>

namespace engine {

// The base of all exceptions. One that leaves a hook, task, message or callback is logged and ends only that. Each kind
// is a class, so that callers can catch only what they expect.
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
class MissingReferenceError : public Error {
    using Error::Error;
}; // use of a null reference

// Describes the exception that is being handled, of any class. Call it only in a catch block.
std::string describeCurrentError();

} // namespace engine
