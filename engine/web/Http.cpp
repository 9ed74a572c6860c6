#include "engine/web/Http.h"

#include <curl/curl.h>
#include <signal.h>

#include <algorithm>
#include <chrono>
#include <mutex>
#include <thread>

#include "engine/base/Format.h"
#include "engine/base/Text.h"
#include "engine/core/World.h"

namespace engine {
namespace {

using Clock = std::chrono::steady_clock;
constexpr size_t LargestBody = 32 << 20; // bytes after decompression, since a small reply can decompress to a huge one

// Each request has a Progress for the network thread and another for the main thread.
struct Progress {
    HttpState state = HttpState::Queued;
    int status = 0;
    std::string message;
    std::string body;
    std::vector<std::string> fragments;
    int64_t received = 0;

    bool isDone() const { return state >= HttpState::Finished; }
    void add(std::string_view bytes, int fragmentSize) {
        received += static_cast<int64_t>(bytes.size());
        if (fragmentSize <= 0) {
            body += bytes;
            return;
        }
        auto size = static_cast<size_t>(fragmentSize);
        while (!bytes.empty()) {
            if (fragments.empty() || fragments.back().size() >= size) fragments.emplace_back();
            std::string& last = fragments.back();
            size_t part = std::min(size - last.size(), bytes.size());
            last += bytes.substr(0, part);
            bytes.remove_prefix(part);
        }
    }
};

} // namespace

struct HttpReply::Exchange {
    HttpRequest request;
    Progress seen; // what HttpReply returns; used by the main thread only
    Progress arrived; // what the network thread has received; guarded by Network::lock
    bool aborted = false; // set by HttpReply::abort(); also guarded by Network::lock

    std::optional<HttpScript::Answer> answer; // set if an HttpScript replies instead of a server
    double sentAt = 0;
};

namespace {

using Exchange = HttpReply::Exchange;
using SharedExchange = std::shared_ptr<Exchange>;

// ---- Network thread ----

class Transfer {
public:
    Transfer(SharedExchange exchange, std::mutex& lock);
    Transfer(const Transfer&) = delete;
    ~Transfer() {
        curl_easy_cleanup(easy);
        curl_mime_free(parts);
        curl_slist_free_all(headers);
    }

    void finish(CURLcode code);
    // Returns the time at which the transfer is ended if no more data arrives. Only streams have this limit.
    Clock::time_point silentAt() const {
        bool limited = exchange->request.fragmentSize > 0 && exchange->request.timeout > 0 && connected;
        return limited ? lastActivity + std::chrono::seconds(exchange->request.timeout) : Clock::time_point::max();
    }

    SharedExchange exchange;
    CURL* easy = curl_easy_init();

private:
    void setBody();
    void setHeaders();
    bool startsRequest();
    size_t receive(std::string_view bytes);
    void readHeader(std::string_view line);

    std::mutex& lock;
    std::string form;
    curl_mime* parts = nullptr;
    curl_slist* headers = nullptr;
    char problem[CURL_ERROR_SIZE] = "";
    std::string refusal; // why this class itself has stopped the transfer; else empty
    const bool isForm;
    bool isSecure = false;
    bool connected = false;
    Clock::time_point lastActivity;
};

static bool hasForm(const HttpRequest& request) { return request.post || request.file || !request.fields.empty(); }

Transfer::Transfer(SharedExchange of, std::mutex& lock)
    : exchange(std::move(of)), lock(lock), isForm(hasForm(exchange->request)) {
    const HttpRequest& request = exchange->request;
    curl_easy_setopt(easy, CURLOPT_PRIVATE, this);
    curl_easy_setopt(easy, CURLOPT_ERRORBUFFER, problem);
    curl_easy_setopt(easy, CURLOPT_NOSIGNAL, 1L);
    curl_easy_setopt(easy, CURLOPT_QUICK_EXIT, 1L); // closing the handle does not wait for a running name lookup
    curl_easy_setopt(easy, CURLOPT_URL, request.address.c_str());
    curl_easy_setopt(easy, CURLOPT_PROTOCOLS_STR, "http,https");
    curl_easy_setopt(easy, CURLOPT_REDIR_PROTOCOLS_STR, "http,https");
    curl_easy_setopt(easy, CURLOPT_FOLLOWLOCATION, isForm ? 0L : 1L);
    curl_easy_setopt(easy, CURLOPT_MAXREDIRS, 10L);
    curl_easy_setopt(easy, CURLOPT_CONNECTTIMEOUT, static_cast<long>(request.connectTimeout));
    curl_easy_setopt(easy, CURLOPT_MAXAGE_CONN, 4L); // seconds: many servers close an idle connection after 5
    if (request.fragmentSize <= 0) curl_easy_setopt(easy, CURLOPT_TIMEOUT, static_cast<long>(request.timeout));
    setBody();
    setHeaders();

    curl_easy_setopt(easy, CURLOPT_PREREQDATA, this);
    curl_easy_setopt(
        easy, CURLOPT_PREREQFUNCTION, +[](void* self, char*, char*, int, int) {
            return static_cast<Transfer*>(self)->startsRequest() ? CURL_PREREQFUNC_OK : CURL_PREREQFUNC_ABORT;
        });
    curl_easy_setopt(easy, CURLOPT_HEADERDATA, this);
    curl_easy_setopt(
        easy, CURLOPT_HEADERFUNCTION, +[](char* bytes, size_t, size_t size, void* self) {
            static_cast<Transfer*>(self)->readHeader({bytes, size});
            return size;
        });
    curl_easy_setopt(easy, CURLOPT_WRITEDATA, this);
    curl_easy_setopt(
        easy, CURLOPT_WRITEFUNCTION, +[](char* bytes, size_t, size_t size, void* self) {
            return static_cast<Transfer*>(self)->receive({bytes, size});
        });
}

void Transfer::setBody() {
    const HttpRequest& request = exchange->request;
    if (request.file) {
        parts = curl_mime_init(easy);
        auto add = [&](const std::string& name, const std::string& bytes) {
            curl_mimepart* part = curl_mime_addpart(parts);
            curl_mime_name(part, name.c_str());
            curl_mime_data(part, bytes.data(), bytes.size());
            return part;
        };
        const size_t fields = request.fields.size(), place = std::min(request.file->place, fields);
        for (size_t i = 0; i < place; i++) add(request.fields[i].name, request.fields[i].value);
        curl_mimepart* file = add(request.file->field, request.file->bytes);
        curl_mime_filename(file, request.file->name.c_str());
        curl_mime_type(file, request.file->type.c_str());
        for (size_t i = place; i < fields; i++) add(request.fields[i].name, request.fields[i].value);
        curl_easy_setopt(easy, CURLOPT_MIMEPOST, parts);
    } else if (isForm) {
        for (const HttpField& field : request.fields)
            form += (form.empty() ? "" : "&") + formEscaped(field.name) + "=" + formEscaped(field.value);
        curl_easy_setopt(easy, CURLOPT_POSTFIELDSIZE_LARGE, static_cast<curl_off_t>(form.size()));
        curl_easy_setopt(easy, CURLOPT_POSTFIELDS, form.c_str());
    }
}

void Transfer::setHeaders() {
    headers = curl_slist_append(headers, "Expect:"); // no "Expect: 100-continue", which some servers do not support
    for (const HttpField& header : exchange->request.headers) {
        if (equalsIgnoringCase(header.name, "Accept-Encoding")) {
            curl_easy_setopt(easy, CURLOPT_ACCEPT_ENCODING, header.value.c_str());
            continue;
        }
        std::string line = header.name + (header.value.empty() ? ";" : ": " + header.value);
        std::erase_if(line, [](char c) { return c == '\r' || c == '\n'; }); // a line break would begin another header
        headers = curl_slist_append(headers, line.c_str());
    }
    curl_easy_setopt(easy, CURLOPT_HTTPHEADER, headers);
}

// Called before each request of a transfer: the first one, each redirect, and when libcurl repeats a request because a
// kept connection has broken. Returns false to stop the transfer. A form is not repeated, because the server may have
// processed it already: whoever sent the form decides whether to send it again.
bool Transfer::startsRequest() {
    if (std::exchange(connected, true) && isForm) refusal = "The connection broke before an answer came";
    lastActivity = Clock::now();
    const char* address = nullptr;
    curl_easy_getinfo(easy, CURLINFO_EFFECTIVE_URL, &address);
    const bool wasSecure = isSecure;
    isSecure = address && equalsIgnoringCase(std::string_view(address).substr(0, 6), "https:");
    if (wasSecure && !isSecure) refusal = "Redirected from https to http";
    return refusal.empty();
}

size_t Transfer::receive(std::string_view bytes) {
    lastActivity = Clock::now();
    std::lock_guard guard(lock);
    // A stream can exceed LargestBody, since its data is passed on while it arrives.
    const bool isStream = exchange->request.fragmentSize > 0;
    if (!isStream && exchange->arrived.body.size() + bytes.size() > LargestBody) {
        refusal = format("The reply has more than {0} bytes", LargestBody);
        return CURL_WRITEFUNC_ERROR;
    }
    exchange->arrived.add(bytes, exchange->request.fragmentSize);
    return bytes.size();
}

// Stores the status from lines like "HTTP/1.1 404 Not Found". After a redirect, the next reply replaces it.
void Transfer::readHeader(std::string_view line) {
    lastActivity = Clock::now();
    if (!line.starts_with("HTTP/")) return;
    std::lock_guard guard(lock);
    exchange->arrived.message = trimmed(line.substr(std::min(line.find(' '), line.size())));
}

void Transfer::finish(CURLcode code) {
    long status = 0;
    curl_easy_getinfo(easy, CURLINFO_RESPONSE_CODE, &status);
    std::lock_guard guard(lock);
    Progress& end = exchange->arrived;
    end.status = static_cast<int>(status);
    if (code == CURLE_OK) {
        end.state = HttpState::Finished;
        return;
    }
    if (code != CURLE_OPERATION_TIMEDOUT) end.state = HttpState::Error;
    else end.state = connected ? HttpState::TimedOut : HttpState::ConnectionTimedOut;
    end.message = !refusal.empty() ? refusal : *problem ? problem : curl_easy_strerror(code);
}

class Network {
public:
    Network() {
        curl_global_init(CURL_GLOBAL_DEFAULT);
        multi = curl_multi_init();
        thread = std::thread([this] { run(); });
    }
    ~Network() {
        {
            std::lock_guard guard(lock);
            ending = true;
        }
        curl_multi_wakeup(multi);
        thread.join();
        curl_multi_cleanup(multi);
        curl_global_cleanup();
    }

    void send(SharedExchange exchange) {
        {
            std::lock_guard guard(lock);
            sent.push_back(std::move(exchange));
        }
        curl_multi_wakeup(multi);
    }
    void abort(Exchange& exchange) {
        {
            std::lock_guard guard(lock);
            exchange.aborted = true;
        }
        curl_multi_wakeup(multi);
    }
    std::mutex lock;

private:
    void run() {
        sigset_t all; // all signals are blocked: SIGPIPE would end the program when the server closes a connection
        sigfillset(&all);
        pthread_sigmask(SIG_BLOCK, &all, nullptr);
        while (takeOrders()) {
            int running = 0;
            curl_multi_perform(multi, &running);
            while (CURLMsg* message = curl_multi_info_read(multi, &running)) {
                Transfer* transfer = nullptr;
                curl_easy_getinfo(message->easy_handle, CURLINFO_PRIVATE, &transfer);
                end(*transfer, message->data.result);
            }
            curl_multi_poll(multi, nullptr, 0, endSilentTransfers(), nullptr);
        }
        while (!transfers.empty()) end(*transfers.back(), CURLE_ABORTED_BY_CALLBACK);
    }

    bool takeOrders() {
        std::vector<SharedExchange> fresh;
        std::vector<Transfer*> dropped;
        {
            std::lock_guard guard(lock);
            if (ending) return false;
            fresh.swap(sent);
            std::erase_if(fresh, [](auto& exchange) { return exchange->aborted; });
            for (auto& exchange : fresh) exchange->arrived.state = HttpState::Processing;
            for (auto& transfer : transfers)
                if (transfer->exchange->aborted) dropped.push_back(transfer.get());
        }
        for (Transfer* transfer : dropped) end(*transfer, CURLE_ABORTED_BY_CALLBACK);
        for (auto& exchange : fresh) {
            transfers.push_back(std::make_unique<Transfer>(exchange, lock));
            curl_multi_add_handle(multi, transfers.back()->easy);
        }
        return true;
    }

    int endSilentTransfers() { // returns the milliseconds until the next check
        auto now = Clock::now(), next = now + std::chrono::seconds(10);
        std::vector<Transfer*> silent;
        for (auto& transfer : transfers) {
            if (transfer->silentAt() <= now) silent.push_back(transfer.get());
            else next = std::min(next, transfer->silentAt());
        }
        for (Transfer* transfer : silent) end(*transfer, CURLE_OPERATION_TIMEDOUT);
        return static_cast<int>(std::chrono::ceil<std::chrono::milliseconds>(next - now).count());
    }

    void end(Transfer& transfer, CURLcode code) {
        transfer.finish(code);
        curl_multi_remove_handle(multi, transfer.easy);
        std::erase_if(transfers, [&](auto& one) { return one.get() == &transfer; });
    }

    CURLM* multi;
    std::vector<SharedExchange> sent; // guarded by `lock`
    bool ending = false; // guarded by `lock`
    std::vector<std::unique_ptr<Transfer>> transfers;
    std::thread thread;
};

Network& network() {
    static Network one;
    return one;
}

// ---- Replies of an HttpScript ----

HttpScript* script = nullptr;

void play(Exchange& exchange) {
    const HttpRequest& request = exchange.request;
    const HttpScript::Answer& answer = *exchange.answer;
    bool streamed = request.fragmentSize > 0;
    bool unreachable = answer.end == HttpState::ConnectionTimedOut;
    bool timesOut = unreachable || answer.end == HttpState::TimedOut;
    double passed = realTime() - exchange.sentAt;
    double limit = unreachable ? request.connectTimeout : streamed ? answer.delay + request.timeout : request.timeout;

    Progress& arrived = exchange.arrived;
    arrived.state = HttpState::Processing;
    if (!unreachable) {
        double share = answer.delay > 0 ? std::min(passed / answer.delay, 1.0) : 1;
        auto due = static_cast<size_t>(static_cast<double>(answer.body.size()) * share);
        auto before = static_cast<size_t>(arrived.received);
        arrived.add(std::string_view(answer.body).substr(before, due - before), request.fragmentSize);
    }
    if (passed >= answer.delay && !timesOut) arrived.state = answer.end;
    else if (limit > 0 && passed >= limit) arrived.state = timesOut ? answer.end : HttpState::TimedOut;
    if (arrived.state == HttpState::Finished) arrived.status = answer.status;
    if (arrived.isDone()) arrived.message = arrived.status ? textOf(arrived.status) : enumText(arrived.state);
}

// ---- Once per frame: handing received data over to the main thread ----

std::vector<SharedExchange>& underWay() {
    static std::vector<SharedExchange> list;
    return list;
}

void deliver(Exchange& exchange) {
    Progress& seen = exchange.seen;
    Progress& arrived = exchange.arrived;
    seen.state = arrived.state;
    seen.received = arrived.received;
    std::move(arrived.fragments.begin(), arrived.fragments.end(), std::back_inserter(seen.fragments));
    arrived.fragments.clear();
    if (!arrived.isDone()) return;
    seen.status = arrived.status;
    seen.message = std::move(arrived.message);
    seen.body = std::move(arrived.body);
}

void deliverAll() {
    auto& list = underWay();
    if (list.empty()) return;
    std::erase_if(list, [](const SharedExchange& exchange) {
        if (exchange->seen.isDone()) return true; // aborted by the caller
        if (exchange->answer) {
            play(*exchange);
            deliver(*exchange);
        } else {
            std::lock_guard guard(network().lock);
            deliver(*exchange);
        }
        return exchange->seen.isDone();
    });
}

const bool takesPart = [] {
    World::addTurn(World::Turn::Input, deliverAll);
    World::addReset([] { underWay().clear(); });
    return true;
}();

const Progress& progress(const SharedExchange& exchange) {
    static const Progress none{HttpState::Initial};
    return exchange ? exchange->seen : none;
}

} // namespace

HttpReply::HttpReply(HttpRequest request) : exchange(std::make_shared<Exchange>()) {
    exchange->request = std::move(request);
    if (script) {
        exchange->sentAt = realTime();
        script->requests.push_back(exchange->request);
        exchange->answer = script->answer(exchange->request);
    } else {
        network().send(exchange);
    }
    underWay().push_back(exchange);
}

HttpReply& HttpReply::operator=(HttpReply&& other) noexcept {
    HttpReply old(std::move(*this));
    exchange = std::move(other.exchange);
    return *this;
}

void HttpReply::abort() {
    if (!exchange || exchange->seen.isDone()) return;
    exchange->seen.state = HttpState::Aborted;
    if (!exchange->answer) network().abort(*exchange);
}

HttpState HttpReply::state() const { return progress(exchange).state; }
bool HttpReply::isDone() const { return progress(exchange).isDone(); }
bool HttpReply::Done::operator()() const { return !exchange || exchange->seen.isDone(); }
bool HttpReply::succeeded() const { return state() == HttpState::Finished && status() >= 200 && status() < 300; }
int HttpReply::status() const { return progress(exchange).status; }
const std::string& HttpReply::message() const { return progress(exchange).message; }
const std::string& HttpReply::body() const { return progress(exchange).body; }
int64_t HttpReply::bytesReceived() const { return progress(exchange).received; }
std::vector<std::string> HttpReply::takeFragments() {
    std::vector<std::string> taken;
    if (exchange) taken.swap(exchange->seen.fragments);
    return taken;
}

HttpScript::HttpScript(std::function<Answer(const HttpRequest&)> answer) : answer(std::move(answer)) { script = this; }
HttpScript::~HttpScript() { script = nullptr; }

} // namespace engine
