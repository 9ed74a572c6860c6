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
};

// What is asked of a server. Only http and https; certificates are always checked.
struct HttpRequest {
    std::string address;
    bool post = false;              // goes without saying where there are fields
    std::vector<HttpField> fields;  // of a form, in this order; names may repeat
    std::optional<HttpFile> file;   // makes it a form in several parts
    std::vector<HttpField> headers; // with "Accept-Encoding: gzip" a packed reply is unpacked
    int connectTimeout = 20;        // seconds
    int timeout = 60;               // for all of it; for a stream, how long it may be silent
    int fragmentSize = 0;           // above 0 the reply is a stream: it arrives in fragments of at most so many bytes
};

// A request on its way and what comes back:
//
//     HttpReply reply({.address = server, .post = true, .fields = {{"act", "login"}}, .timeout = 15});
//     co_await reply.done();
//     if (reply.succeeded()) read(reply.body());
//
// It goes out at once and changes only between frames, so it takes a frame at least. Letting go of it aborts it.
class HttpReply {
public:
    HttpReply() = default; // none
    explicit HttpReply(HttpRequest request);
    HttpReply(HttpReply&&) noexcept = default;
    HttpReply& operator=(HttpReply&& other) noexcept;
    ~HttpReply() { abort(); }

    HttpState state() const; // enumText(reply.state()) reads well
    bool isDone() const;     // whatever the end
    auto done() const { return until(Done{exchange}); }
    bool succeeded() const;  // finished with a status from 200 to 299
    int status() const;      // 0 while there is none
    const std::string& message() const; // the server's words to its status, or what went wrong
    const std::string& body() const;    // empty until it is done
    int64_t bytesReceived() const;
    std::vector<std::string> takeFragments(); // of a stream, what has come since the last call; also after the end
    void abort();

    struct Exchange;

private:
    struct Done {
        std::shared_ptr<const Exchange> exchange;
        bool operator()() const;
    };
    std::shared_ptr<Exchange> exchange;
};

// Answers in place of all servers while it lives, by the world's clock. For tests.
class HttpScript {
public:
    struct Answer {
        int status = 200;
        std::string body;
        double delay = 0; // seconds in which the body comes in evenly; a request's own time-out may be shorter
        HttpState end = HttpState::Finished; // or another one, after the body; a time-out takes as long as it takes
    };
    explicit HttpScript(std::function<Answer(const HttpRequest&)> answer);
    HttpScript(const HttpScript&) = delete;
    ~HttpScript();

    std::vector<HttpRequest> requests; // all that went out, in order
    std::function<Answer(const HttpRequest&)> answer;
};

} // namespace engine
