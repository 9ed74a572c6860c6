#pragma once

#include <stdexcept>
#include <string>

namespace engine {

// An error that leaves a hook, a task, a message or a callback is logged and ends only that.
// The kinds are classes, so that a loader can catch a bad number and let everything else pass.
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
}; // a call through a handle that reads none

// One line that tells which error is being handled, whatever its class. Only inside a catch block.
std::string describeCurrentError();

} // namespace engine
