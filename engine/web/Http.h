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
    size_t place = SIZE_MAX; // among the fields of the form: how many stand before it
};

// A request by http or https. Forms, which may hold a login, are not redirected, nor is any request from https to http. A form
// is sent once: if the connection breaks, the server may have carried it out.
struct HttpRequest {
    std::string address;
    bool post = false; // implied by fields
    std::vector<HttpField> fields; // form fields in this order; names may repeat
    std::optional<HttpFile> file; // sends the form as multipart/form-data
    std::vector<HttpField> headers; // "Accept-Encoding: gzip" also decompresses the reply
    int connectTimeout = 20; // seconds
    int timeout = 60; // seconds for the whole transfer; for a stream, between two packets
    int fragmentSize = 0; // above 0: the reply is a stream of fragments of at most this size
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

    HttpState state() const; // use enumText to log it
    bool isDone() const; // successful or not
    auto done() const { return until(Done{exchange}); }
    bool succeeded() const; // finished with status 200 to 299
    int status() const; // 0 before the reply
    const std::string& message() const; // the status, such as "404 Not Found", or the error
    const std::string& body() const; // empty until the request is done
    int64_t bytesReceived() const;
    std::vector<std::string> takeFragments(); // of a stream: those received since the last call
    void abort();

    struct Exchange;

private:
    struct Done {
        std::shared_ptr<const Exchange> exchange;
        bool operator()() const;
    };
    std::shared_ptr<Exchange> exchange;
};

// Replaces all servers during its lifetime, for tests. Delays use the clock of the world.
class HttpScript {
public:
    struct Answer {
        int status = 200;
        std::string body;
        double delay = 0; // seconds over which the body arrives
        HttpState end = HttpState::Finished; // the final state; timeouts last as long as the request allows
    };
    explicit HttpScript(std::function<Answer(const HttpRequest&)> answer);
    HttpScript(const HttpScript&) = delete;
    ~HttpScript();

    std::vector<HttpRequest> requests; // all requests so far
    std::function<Answer(const HttpRequest&)> answer;
};

} // namespace engine
