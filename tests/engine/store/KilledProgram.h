#pragma once

#include <gtest/gtest.h>
#include <signal.h>
#include <spawn.h>
#include <sys/wait.h>
#include <unistd.h>

#include <chrono>
#include <cstdlib>
#include <string>

// Runs one disabled test of this test program in a process of its own, and kills it at the end of the scope.
class KilledProgram {
public:
    explicit KilledProgram(const std::string& test) {
        // These variables let a program run only a part of its tests, which might not include the wanted test.
        unsetenv("GTEST_TOTAL_SHARDS");
        unsetenv("GTEST_SHARD_INDEX");
        std::string program = "/proc/self/exe", filter = "--gtest_filter=" + test,
                    disabled = "--gtest_also_run_disabled_tests", quiet = "--gtest_brief=1";
        char* arguments[] = {program.data(), filter.data(), disabled.data(), quiet.data(), nullptr};
        ended_ = posix_spawn(&process_, program.c_str(), nullptr, nullptr, arguments, environ) != 0;
        EXPECT_FALSE(ended_) << "the program did not start";
    }
    ~KilledProgram() {
        if (ended_) return;
        kill(process_, SIGKILL);
        waitpid(process_, nullptr, 0);
    }
    KilledProgram(const KilledProgram&) = delete;

    // Returns whether the program is still running. After two minutes, reports a test failure and returns false.
    bool runs() {
        if (ended_) return false;
        if (std::chrono::steady_clock::now() > deadline_) {
            ADD_FAILURE() << "the program does not do what is awaited";
            return false;
        }
        return !(ended_ = waitpid(process_, nullptr, WNOHANG) != 0);
    }

private:
    pid_t process_ = 0;
    bool ended_ = false;
    const std::chrono::steady_clock::time_point deadline_ = std::chrono::steady_clock::now() + std::chrono::minutes(2);
};
