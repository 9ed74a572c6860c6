#pragma once

#include <cstdint>
#include <functional>
#include <memory>
#include <optional>
#include <string>
#include <vector>

#include "engine/base/Enum.h"
#include "engine/core/Task.h"

namespace engine {

ENUM(HttpState, Initial, Queued, Processing, Finished, Error, Aborted, ConnectionTimedOut, TimedOut);

struct HttpField {
    std::string name, value;
    bool operator==(const HttpField&) const = default;
};

struct HttpFile {
    std::string field, name, type, bytes;
    size_t place = SIZE_MAX; // number of form fields that are sent before the file; SIZE_MAX: all
};

// An HTTP or HTTPS request. Redirects from https to http are refused. Forms, which may contain a login, are not
// redirected, and are not sent again if the connection breaks: the server may have processed them already.
struct HttpRequest {
    std::string address;
    bool post = false; // true: a POST request even without form fields and file
    std::vector<HttpField> fields; // sent as a form, in this order; names may repeat
    std::optional<HttpFile> file; // if set, the form is sent as multipart/form-data
    std::vector<HttpField> headers; // "Accept-Encoding: gzip" also decompresses the reply
    int connectTimeout = 20; // seconds
    int timeout = 60; // seconds for the whole transfer; for a stream, the longest pause between two packets
    int fragmentSize = 0; // above 0: a stream; takeFragments() returns the reply in parts of at most this many bytes
};

// A running request and its reply:
//
//     HttpReply reply({.address = server, .post = true, .fields = {{"act", "login"}}, .timeout = 15});
//     co_await reply.done();
//     if (reply.succeeded()) read(reply.body());
//
// The request starts at once. The state changes only between frames. Destroying the object aborts the request.
class HttpReply {
public:
    HttpReply() = default; // no request
    explicit HttpReply(HttpRequest request);
    HttpReply(HttpReply&&) noexcept = default;
    HttpReply& operator=(HttpReply&& other) noexcept;
    ~HttpReply() { abort(); }

    HttpState state() const;
    bool isDone() const; // finished, failed, timed out or aborted
    auto done() const { return until(Done{exchange}); }
    bool succeeded() const; // finished with status 200 to 299
    int status() const; // HTTP status such as 404; 0 until the request is done
    const std::string& message() const; // the status, such as "404 Not Found", or the error
    const std::string& body() const; // empty until the request is done
    int64_t bytesReceived() const;
    std::vector<std::string> takeFragments(); // the fragments of a stream that have arrived since the last call
    void abort();

    struct Exchange;

private:
    struct Done {
        std::shared_ptr<const Exchange> exchange;
        bool operator()() const;
    };
    std::shared_ptr<Exchange> exchange;
};

// For tests: answers all requests during its lifetime, without a network. Delays and timeouts follow realTime().
class HttpScript {
public:
    struct Answer {
        int status = 200;
        std::string body;
        double delay = 0; // seconds over which the body arrives
        // The final state. TimedOut and ConnectionTimedOut are reached when the request's own time limit has passed.
        HttpState end = HttpState::Finished;
    };
    explicit HttpScript(std::function<Answer(const HttpRequest&)> answer);
    HttpScript(const HttpScript&) = delete;
    ~HttpScript();

    std::vector<HttpRequest> requests; // all requests so far, in their order
    std::function<Answer(const HttpRequest&)> answer;
};

} // namespace engine
