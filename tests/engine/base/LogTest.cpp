#include "engine/base/Log.h"

#include <gtest/gtest.h>

#include <thread>

#include "engine/base/Error.h"
#include "engine/store/Files.h"

namespace engine {

class Log : public testing::Test {
protected:
    void SetUp() override { log::setConsole(false); }
    void TearDown() override { log::setConsole(true); }

    static std::string lines(const LogCapture& log) {
        std::string all;
        for (auto& entry : log.entries) all += entry.message + "|";
        return all;
    }
};

TEST_F(Log, DeliversOtherThreadsLater) {
    LogCapture log;
    log::info("{0} of {1}", 1, 2);
    std::thread([] { log::error("from a thread"); }).join();
    log::warning("{not a place}");
    EXPECT_EQ(lines(log), "1 of 2|{not a place}|");
    log::deliverLogFromThreads();
    log::deliverLogFromThreads();
    EXPECT_EQ(lines(log), "1 of 2|{not a place}|from a thread|");
    EXPECT_EQ(log.count(LogKind::Error), 1);
    EXPECT_TRUE(log.contains("a thread"));
}

TEST_F(Log, KeepsTheOrderWhenReceiversLogOrThrow) {
    std::string first;
    int answering = log::addReceiver([&](const LogEntry& entry) {
        first += entry.message + "|";
        log::info("answer to {0}", entry.message);
    });
    int failing = log::addReceiver([](const LogEntry&) { throw Error("broken"); });
    LogCapture last;
    log::info("a");
    log::removeReceiver(failing);
    EXPECT_EQ(last.entries.at(0).message, "a");
    EXPECT_EQ(last.entries.at(1).message, "answer to a");
    EXPECT_EQ(last.entries.at(2).kind, LogKind::Exception);
    EXPECT_TRUE(last.contains("broken"));
    EXPECT_EQ(first.find("answer to answer"), std::string::npos);
    EXPECT_EQ(first.find("a|"), 0u);

    last.entries.clear();
    int leaving = 0, calls = 0;
    leaving = log::addReceiver([&](const LogEntry&) {
        calls++;
        log::removeReceiver(leaving);
    });
    log::removeReceiver(answering);
    log::info("b");
    log::info("c");
    EXPECT_EQ(calls, 1);
    EXPECT_EQ(lines(last), "b|c|");
}

TEST_F(Log, HidesSecrets) {
    log::maskValueOf("new_key");
    log::maskText("s3cret");
    log::maskText("s3cret-long");
    struct {
        const char* written;
        const char* shown;
    } cases[] = {
        {R"({"a":1,"new_key": "ab\"c\\","b":2})", R"({"a":1,"new_key": "***","b":2})"},
        {R"({'new_key':'abc'})", R"({'new_key':'***'})"},
        {R"({"new_key":12.5,"b":2,"new_key":-3})", R"({"new_key":***,"b":2,"new_key":***})"},
        {"id=5&new_key=ab%2fc+d&x=1", "id=5&new_key=***&x=1"},
        {R"("{\"new_key\":\"a\\\"b\",\"c\":1}")", R"("{\"new_key\":\"***\",\"c\":1}")"},
        {R"({"new_key":"cut of)", R"({"new_key":"***)"},
        {R"(no new_key here, renew_key=1, new_keys=2)", R"(no new_key here, renew_key=1, new_keys=2)"},
        {"new_key=", "new_key=***"},
        {"it is s3cret-long, s3cret", "it is ***, ***"},
    };
    LogCapture log;
    for (auto& c : cases) {
        log::info(c.written);
        EXPECT_EQ(log.entries.back().message, c.shown);
        EXPECT_EQ(log::masked(c.shown), c.shown);
    }
}

TEST_F(Log, DescribesAnyException) {
    struct {
        std::function<void()> fail;
        const char* text;
    } cases[] = {
        {[] { throw FormatError("no number"); }, "Loading: FormatError: no number"},
        {[] { throw std::out_of_range("too far"); }, "Loading: std::out_of_range: too far"},
        {[] { throw "plain"; }, "Loading: plain"},
        {[] { throw 5; }, "Loading: An error of the type int"},
    };
    LogCapture log;
    for (auto& c : cases) {
        try {
            c.fail();
        } catch (...) {
            log::exception("Loading");
        }
        EXPECT_EQ(log.entries.back().message, c.text);
        EXPECT_EQ(log.entries.back().kind, LogKind::Exception);
    }
}

TEST_F(Log, GoesToAFileAndOnlyErrorsToTheTerminal) {
    const std::string path = Files::cacheFolder() + "/new/log.txt";
    log::setConsole(true);
    testing::internal::CaptureStderr();
    log::setFile(path);
    log::warning("loading");
    log::error("broken");
    log::setFile("");
    log::info("at the end");
    EXPECT_EQ(testing::internal::GetCapturedStderr(), "Error: broken\nat the end\n");
    EXPECT_EQ(Files::read(path), "Warning: loading\nError: broken\n");
    log::setFile(path); // opens the file again, as a restart of the program does
    log::setFile("");
    EXPECT_EQ(Files::read(path + ".old"), "Warning: loading\nError: broken\n");
}

} // namespace engine
