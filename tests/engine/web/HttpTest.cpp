#include "engine/web/Http.h"

#include <gmock/gmock.h>
#include <gtest/gtest.h>
#include <openssl/evp.h>
#include <openssl/pem.h>
#include <openssl/x509.h>
#include <unistd.h>
#include <zlib.h>

#include <atomic>
#include <chrono>

#include "engine/base/Text.h"
#include "engine/core/World.h"
#include "engine/store/Files.h"
#include "tests/Soon.h"
#include "tests/engine/web/LocalBroker.h"
#include "tests/engine/web/LocalServer.h"

using namespace engine;
using testing::HasSubstr;
using testing::Not;

namespace {

// Clears the world after each test, even one that an ASSERT has ended early, so objects of one
// test do not reach the next.
class HttpTest : public testing::Test {
protected:
    ~HttpTest() override { World::reset(); }

    // The result of the wait is ignored on purpose of the callers' checks: if the reply does not
    // end in time, its current state is returned and the comparison with the expected one fails.
    static HttpState endOf(const HttpReply& reply) {
        soonInGame([&] { return reply.isDone(); });
        return reply.state();
    }
};

std::string gzipped(std::string_view text) {
    z_stream stream{};
    // 15 selects the largest window, and adding 16 makes zlib write a gzip header and trailer
    // instead of its own format.
    deflateInit2(&stream, 9, Z_DEFLATED, 15 + 16, 8, Z_DEFAULT_STRATEGY);
    // The buffer holds the worst case plus some spare bytes, so the single deflate() call with
    // Z_FINISH can complete. Afterwards total_out tells how much of it is real data.
    std::string packed(deflateBound(&stream, text.size()) + 32, '\0');
    // zlib declares its input pointer without const but does not write through it.
    stream.next_in = reinterpret_cast<Bytef*>(const_cast<char*>(text.data()));
    stream.avail_in = static_cast<uInt>(text.size());
    stream.next_out = reinterpret_cast<Bytef*>(packed.data());
    stream.avail_out = static_cast<uInt>(packed.size());
    deflate(&stream, Z_FINISH);
    packed.resize(stream.total_out);
    deflateEnd(&stream);
    return packed;
}

// Reverses form encoding: "a%2Bb+c" becomes "a+b c". After an escape, i advances by two here and
// by one in the loop, which passes over all three characters. std::stoi() throws if no hex digits
// follow the percent sign.
std::string formDecoded(std::string_view text) {
    std::string plain;
    for (size_t i = 0; i < text.size(); i++) {
        if (text[i] == '%') {
            plain += static_cast<char>(std::stoi(std::string(text.substr(i + 1, 2)), nullptr, 16));
            i += 2;
        } else {
            plain += text[i] == '+' ? ' ' : text[i];
        }
    }
    return plain;
}

std::string joinedFragments(std::vector<std::string> fragments) { return joined(fragments, ""); }

} // namespace

TEST_F(HttpTest, PostsFieldsInOrderAndDecompressesTheReply) {
    // Echoes the request as the server saw it. Lines within the head end in "\r\n", so the first
    // "\n\n" in the reply marks where the head stops and the form begins.
    LocalServer server([](const Caller& caller) {
        caller.reply(gzipped(caller.head + "\n\n" + caller.body), "Content-Encoding: gzip\r\n");
    });
    // Covers characters with a meaning in forms, a repeated name whose order matters, text that is
    // not valid UTF-8, an empty pair and a value of 3 MiB.
    std::vector<HttpField> fields{{"act", "a+b/c=d&e%"},
                                  {"ids[]", "2"},
                                  {"ids[]", "1"},
                                  {"ids[]", "2"},
                                  {"name", "김 \xff\n"},
                                  {"", ""},
                                  {"large", std::string(3 << 20, 'x')}};
    HttpReply reply({.address = server.address("/api?x=1"),
                     .fields = fields,
                     .headers = {{"Accept-Encoding", "gzip"}, {"Empty", ""}, {"Token", "a\r\nInjected: b"}}});
    // Checked before the game runs again, while the request is still waiting for its turn.
    EXPECT_EQ(reply.state(), HttpState::Queued);
    ASSERT_EQ(endOf(reply), HttpState::Finished);
    EXPECT_TRUE(reply.succeeded());
    EXPECT_EQ(reply.message(), "200 OK");

    size_t end = reply.body().find("\n\n");
    std::string head = reply.body().substr(0, end);
    EXPECT_THAT(head, HasSubstr("POST /api?x=1 HTTP/1.1"));
    EXPECT_THAT(head, HasSubstr("Content-Type: application/x-www-form-urlencoded"));
    EXPECT_THAT(head, HasSubstr("Accept-Encoding: gzip"));
    EXPECT_THAT(head, HasSubstr("Empty:"));
    // The line break inside the Token value must not start a header of its own. The text may
    // remain as part of the value, so the check includes the preceding "\n".
    EXPECT_THAT(head, Not(HasSubstr("\nInjected")));
    EXPECT_THAT(head, Not(HasSubstr("Expect"))) << "some servers do not support it";
    std::vector<HttpField> received;
    // An equals sign within a name or value arrives as %3D, so the first plain one separates the
    // two. Decoding must therefore come after splitting.
    for (const std::string& pair : split(reply.body().substr(end + 2), '&'))
        received.push_back({formDecoded(pair.substr(0, pair.find('='))), formDecoded(pair.substr(pair.find('=') + 1))});
    // Compared as a plain condition, so a failure does not print the 3 MiB value.
    EXPECT_TRUE(received == fields);
}

TEST_F(HttpTest, PostsAFileWithFormFields) {
    LocalServer server([](const Caller& caller) { caller.reply(caller.body); });
    // The length is given because the data contains a zero byte, at which the string would
    // otherwise end after four bytes.
    std::string bytes("\x89PNG\0\r\n", 7);
    // The final 1 in HttpFile is its place among the fields: the file goes before fields[1], which
    // is "end".
    HttpReply reply({.address = server.address(),
                     .fields = {{"text", "a=b"}, {"end", "c"}},
                     .file = HttpFile{"shot", "a.png", "image/png", bytes, 1}});
    ASSERT_EQ(endOf(reply), HttpState::Finished);
    // In a multipart body each value stands unencoded after a blank line, so "a=b" keeps its
    // equals sign.
    EXPECT_THAT(reply.body(), HasSubstr("name=\"text\"\r\n\r\na=b\r\n"));
    std::string head = "name=\"shot\"; filename=\"a.png\"\r\nContent-Type: image/png\r\n\r\n";
    EXPECT_THAT(reply.body(), HasSubstr(head + bytes + "\r\n"));
    EXPECT_GT(reply.body().find("name=\"end\""), reply.body().find(bytes)) << "in the chosen order";
}

TEST_F(HttpTest, ReportsFailuresAndRunsRequestsInParallel) {
    // The second word of the request line is the path: "GET /cut HTTP/1.1" gives "/cut". When the
    // handler returns, the server closes the connection, so "/cut" breaks off after 4 of the 1000
    // announced bytes.
    LocalServer server([](const Caller& caller) {
        std::string path = split(caller.head, ' ')[1];
        if (path == "/silent") caller.waitUntilGone();
        if (path == "/cut") caller.send("HTTP/1.1 200 OK\r\nContent-Length: 1000\r\n\r\nhalf");
        if (path == "/away")
            caller.send("HTTP/1.1 302 Found\r\nLocation: file:///etc/hostname\r\nContent-Length: 0\r\n\r\n");
        if (path == "/missing") caller.send("HTTP/1.1 404 Not Found\r\nContent-Length: 4\r\n\r\ngone");
    });
    int fullPort = 0, closedPort = 0;
    // Nothing ever accepts on this socket. Linux lets one connection into a queue with backlog 0,
    // and "queued" takes that place, so a later attempt is neither accepted nor refused.
    int full = listenOnLoopback(0, fullPort),
        queued = connectOnLoopback(fullPort); // the queue is full: further connections wait
    // Obtains a port number that was free a moment ago and gives it up at once, so connecting to
    // it is refused.
    close(listenOnLoopback(1, closedPort));
    auto local = [](int port) { return "http://127.0.0.1:" + std::to_string(port); };

    // The status stays 0 when no response head arrived, but is kept when the failure comes later,
    // as with 200 for the broken body and 302 for the forbidden redirect. A 404 is a complete
    // answer and thus Finished, although succeeded() is false.
    struct {
        std::string address;
        HttpState end;
        int status;
    } cases[] = {
        {"", HttpState::Error, 0},
        {"no address", HttpState::Error, 0},
        {"file:///etc/hostname", HttpState::Error, 0},
        {local(closedPort), HttpState::Error, 0},
        {server.address("/cut"), HttpState::Error, 200},
        {server.address("/away"), HttpState::Error, 302},
        {server.address("/missing"), HttpState::Finished, 404},
        {server.address("/silent"), HttpState::TimedOut, 0},
        {local(fullPort), HttpState::ConnectionTimedOut, 0},
    };
    // All requests start before the first wait, so their delays overlap. Just the cases that
    // expect a timeout get a limit of 1 second; with 30 seconds for the rest, a slow machine does
    // not turn another result into a timeout.
    std::vector<HttpReply> replies;
    for (auto& c : cases)
        replies.emplace_back(HttpRequest{.address = c.address,
                                         .connectTimeout = c.end == HttpState::ConnectionTimedOut ? 1 : 30,
                                         .timeout = c.end == HttpState::TimedOut ? 1 : 30});
    for (size_t i = 0; i < replies.size(); i++) {
        EXPECT_EQ(endOf(replies[i]), cases[i].end) << cases[i].address << ": " << replies[i].message();
        EXPECT_EQ(replies[i].status(), cases[i].status) << cases[i].address;
        EXPECT_FALSE(replies[i].succeeded());
        EXPECT_FALSE(replies[i].message().empty());
    }
    // Both sockets must stay open until the loop is over; closing the listener earlier would turn
    // the connection timeout into a refusal.
    close(queued);
    close(full);
}

TEST_F(HttpTest, RedirectsOnlyRequestsWithoutAForm) {
    std::atomic<int> posted = 0;
    LocalServer server([&](const Caller& caller) {
        // The spaces around the path match the request line for exactly "/old", so the redirected
        // request to "/new" passes on to the code below. Status 307 asks a client to repeat the
        // same method and body.
        if (caller.head.find(" /old ") != caller.head.npos)
            return caller.send(
                "HTTP/1.1 307 Moved\r\nLocation: /new\r\nContent-Length: 0\r\nConnection: close\r\n\r\n");
        posted += caller.head.starts_with("POST");
        caller.reply("moved", "Connection: close\r\n");
    });
    HttpReply page({.address = server.address("/old")});
    EXPECT_EQ(endOf(page), HttpState::Finished);
    EXPECT_EQ(page.body(), "moved");
    // The redirect itself is the result here: the reply is Finished with status 307, and the
    // counter shows that the login fields were not sent on to "/new".
    HttpReply form({.address = server.address("/old"), .fields = {{"login", "secret"}}});
    EXPECT_EQ(endOf(form), HttpState::Finished);
    EXPECT_EQ(form.status(), 307);
    EXPECT_EQ(posted, 0);
}

TEST_F(HttpTest, RepeatsNoFormWhenAKeptConnectionBreaks) {
    std::atomic<int> carriedOut = 0;
    // Takes its Caller by value because next() changes it and the server passes a const reference.
    // The copy uses the same socket, which serve() closes after the handler returns.
    LocalServer server([&](Caller caller) {
        caller.reply("kept");
        carriedOut += caller.next(); // then the connection is closed without an answer
    });
    // The first request leaves an idle connection behind and the second one reuses it. An Error
    // for the form also proves the reuse, since on a fresh connection the handler would have
    // replied "kept".
    const auto ask = [&](std::vector<HttpField> fields) {
        HttpReply first({.address = server.address()});
        EXPECT_EQ(endOf(first), HttpState::Finished);
        HttpReply second({.address = server.address(), .fields = std::move(fields)});
        return endOf(second);
    };
    EXPECT_EQ(ask({{"buy", "keys"}}), HttpState::Error);
    // The form reached the server once and was not repeated, although the client could not know
    // whether it had been carried out.
    EXPECT_EQ(carriedOut, 1);
    // Without fields the lost request is sent again on a new connection, where the handler answers
    // it.
    EXPECT_EQ(ask({}), HttpState::Finished) << "a page may be asked for again";
}

TEST_F(HttpTest, LimitsTheSizeOfADecompressedReply) {
    // 40 MiB are 41943040 bytes, above the limit of 33554432. Packed twice they are tiny on the
    // wire, so Content-Length gives no hint and the client has to count while it decompresses.
    const std::string bomb = gzipped(gzipped(std::string(40 << 20, 'x')));
    LocalServer server([&](const Caller& caller) { caller.reply(bomb, "Content-Encoding: gzip, gzip\r\n"); });
    HttpReply reply({.address = server.address(), .headers = {{"Accept-Encoding", "gzip"}}});
    EXPECT_EQ(endOf(reply), HttpState::Error);
    EXPECT_THAT(reply.message(), HasSubstr("more than 33554432 bytes"));
}

namespace {

// Returns a self-signed certificate and its key.
std::string selfSignedCertificate() {
    EVP_PKEY* key = EVP_EC_gen("P-256");
    X509* certificate = X509_new();
    // Valid from an hour ago until an hour from now, so the dates cannot be the reason for a
    // rejection.
    X509_gmtime_adj(X509_getm_notBefore(certificate), -3600);
    X509_gmtime_adj(X509_getm_notAfter(certificate), 3600);
    // The name belongs to the certificate and must not be freed separately. Using it as the issuer
    // too is what makes the certificate self-signed.
    X509_NAME* name = X509_get_subject_name(certificate);
    X509_NAME_add_entry_by_txt(name, "CN", MBSTRING_ASC, reinterpret_cast<const unsigned char*>("localhost"), -1, -1,
                               0);
    X509_set_issuer_name(certificate, name);
    X509_set_pubkey(certificate, key);
    X509_sign(certificate, key, EVP_sha256());
    BIO* memory = BIO_new(BIO_s_mem());
    PEM_write_bio_X509(memory, certificate);
    // Without a cipher the key is written unencrypted, so the server can load it without a
    // password.
    PEM_write_bio_PrivateKey(memory, key, nullptr, nullptr, 0, nullptr, nullptr);
    char* text = nullptr;
    // The pointer leads into the BIO's own memory, so the text must be copied before BIO_free().
    auto size = static_cast<size_t>(BIO_get_mem_data(memory, &text));
    std::string both(text, size);
    BIO_free(memory);
    X509_free(certificate);
    EVP_PKEY_free(key);
    return both;
}

} // namespace

// The certificate names localhost, as the address does, and is within its dates; what remains to
// object to is its unknown issuer. The file has to exist before the broker starts, and serves as
// both certificate and key.
TEST_F(HttpTest, RejectsUntrustedCertificates) {
    std::string file = Files::dataFolder() + "/certificate.pem";
    Files::write(file, selfSignedCertificate());
    LocalBroker server("certfile " + file + "\nkeyfile " + file + "\n"); // any TLS server works here
    HttpReply reply({.address = "https://localhost:" + std::to_string(server.port)});
    EXPECT_EQ(endOf(reply), HttpState::Error);
    EXPECT_THAT(reply.message(), HasSubstr("certificate"));
}

TEST_F(HttpTest, StreamsTimeOutOnlyWhenTheyPause) {
    std::string large;
    // Fills 20 MiB with digits that do not simply repeat ("0", "7919", "15838"), so missing or
    // swapped fragments show up. The product may wrap around, which is well defined for uint32_t.
    for (uint32_t i = 0; large.size() < 20 << 20; i++) large += std::to_string(i * 7919);
    LocalServer server([&](const Caller& caller) {
        if (caller.head.starts_with("GET /large")) return caller.reply(large);
        caller.send("HTTP/1.1 200 OK\r\nContent-Length: 24\r\n\r\nab");
        if (caller.head.starts_with("GET /stalls")) return caller.waitUntilGone();
        // Eleven pauses of 220 ms add up to 2.42 seconds, more than the timeout of 2, while no
        // single pause comes near it. With the first "ab" this makes the announced 24 bytes.
        for (int i = 0; i < 11; i++) {
            std::this_thread::sleep_for(std::chrono::milliseconds(220));
            caller.send("ab");
        }
    });
    auto stream = [&](const char* path, int size) {
        return HttpReply({.address = server.address(path), .connectTimeout = 2, .timeout = 2, .fragmentSize = size});
    };
    HttpReply slow = stream("/steady", 4), stalled = stream("/stalls", 4), fast = stream("/large", 100000);

    std::string first;
    // Taking fragments removes them from the reply, so they are kept in "first" and added to the
    // rest when the total of 24 is checked.
    ASSERT_TRUE(soonInGame([&] { return !(first = joinedFragments(slow.takeFragments())).empty(); }));
    EXPECT_FALSE(slow.isDone()) << "fragments are available before the end";

    std::string got;
    EXPECT_TRUE(soonInGame([&] {
        for (const std::string& fragment : fast.takeFragments()) {
            EXPECT_LE(fragment.size(), 100000u);
            got += fragment;
        }
        return fast.isDone();
    }));
    // Data may arrive between the last takeFragments() in the loop and isDone(), so one more call
    // collects the remainder.
    got += joinedFragments(fast.takeFragments());
    EXPECT_TRUE(got == large);
    EXPECT_EQ(fast.bytesReceived(), static_cast<int64_t>(large.size()));

    EXPECT_EQ(endOf(slow), HttpState::Finished) << slow.message();
    EXPECT_EQ((first + joinedFragments(slow.takeFragments())).size(), 24u);
    EXPECT_EQ(endOf(stalled), HttpState::TimedOut);
    // The two bytes sent before the stall still count.
    EXPECT_EQ(stalled.bytesReceived(), 2);
}

TEST_F(HttpTest, DestroyingTheReplyAbortsTheRequest) {
    std::atomic<int> arrived = 0, gone = 0;
    LocalServer server([&](const Caller& caller) {
        caller.send("HTTP/1.1 200 OK\r\nContent-Length: 1000\r\n\r\nbegun");
        arrived++;
        caller.waitUntilGone();
        gone++;
    });
    HttpReply kept({.address = server.address()});
    auto dropped = std::make_unique<HttpReply>(HttpRequest{.address = server.address()});
    HttpReply replaced({.address = server.address()});
    // Each request must have reached its handler before it is dropped; one that never got to the
    // server could not be counted in "gone".
    ASSERT_TRUE(soonInGame([&] { return arrived == 3; }));
    kept.abort();
    EXPECT_EQ(kept.state(), HttpState::Aborted);
    dropped.reset();
    // Assigning another reply has to abort the old request just as destroying it does.
    replaced = HttpReply();
    EXPECT_TRUE(soonInGame([&] { return gone == 3; }));
    EXPECT_EQ(kept.state(), HttpState::Aborted);
}

namespace {

// Sends a request from a coroutine and records how and when it ended. The reply lives in the
// coroutine, so the results are copied to members that the test can read afterwards.
class Caretaker : public Component {
public:
    Task<> Ask() {
        HttpReply reply({.address = "http://server/", .fields = {{"a", "1"}}, .timeout = 15});
        co_await reply.done();
        end = reply.state();
        text = reply.body();
        endedAt = realTime();
    }
    HttpState end = HttpState::Initial;
    std::string text;
    float endedAt = 0;
};

} // namespace

TEST_F(HttpTest, ScriptRepliesByTheClockOfTheWorld) {
    // The request has a timeout of 15. An answer without delay arrives at the first step of 1
    // second, and one due after 30 is cut off at 15. A connection timeout comes at 20, a limit
    // which the request does not set itself.
    struct {
        HttpScript::Answer answer;
        HttpState end;
        float at;
    } cases[] = {
        {{.body = "yes"}, HttpState::Finished, 1},
        {{.body = "yes", .delay = 3}, HttpState::Finished, 3},
        {{.delay = 3, .end = HttpState::Error}, HttpState::Error, 3},
        {{.delay = 30}, HttpState::TimedOut, 15},
        {{.end = HttpState::TimedOut}, HttpState::TimedOut, 15},
        {{.end = HttpState::ConnectionTimedOut}, HttpState::ConnectionTimedOut, 20},
    };
    for (auto& c : cases) {
        HttpScript script([&](const HttpRequest&) { return c.answer; });
        auto& caretaker = World::make("Caretaker").add<Caretaker>();
        caretaker.start(caretaker.Ask());
        World::run(30, 1);
        EXPECT_EQ(caretaker.end, c.end);
        EXPECT_EQ(caretaker.text, c.answer.body);
        EXPECT_EQ(caretaker.endedAt, c.at);
        ASSERT_EQ(script.requests.size(), 1u);
        EXPECT_EQ(script.requests[0].fields[0], (HttpField{"a", "1"}));
        // Brings the clock back to zero, since the expected times count from the start of each
        // case.
        World::reset();
    }

    // The 10 bytes are spread over the delay of 5 seconds, 2 per second, so "0123" is there after
    // 2 seconds. The body is complete at 5, and the timeout of 4 counts from the last data: still
    // Processing at 8, TimedOut at 9.
    HttpScript script([](const HttpRequest&) {
        return HttpScript::Answer{.body = "0123456789", .delay = 5, .end = HttpState::TimedOut};
    });
    HttpReply stream({.address = "http://server/", .timeout = 4, .fragmentSize = 3});
    World::run(2, 1);
    EXPECT_EQ(joinedFragments(stream.takeFragments()), "0123");
    World::run(6, 1);
    EXPECT_EQ(stream.state(), HttpState::Processing);
    World::run(1, 1);
    EXPECT_EQ(stream.state(), HttpState::TimedOut);
    EXPECT_EQ(joinedFragments(stream.takeFragments()), "456789");
}
