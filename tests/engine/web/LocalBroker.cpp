/*
 * Runs mosquitto as a child process for tests and publishes messages to it. The constructor of
 * LocalBroker returns once the broker accepts connections, so a Speaker or client can connect
 * right away. Speaker leaves its traffic to the library's network thread.
 */
#include "tests/engine/web/LocalBroker.h"

#include <mosquitto.h>
#include <signal.h>
#include <spawn.h>
#include <sys/wait.h>
#include <unistd.h>

#include <chrono>
#include <thread>

#include "engine/base/Format.h"
#include "engine/store/Files.h"
#include "tests/engine/web/LocalServer.h"

using namespace engine;

extern char** environ;

LocalBroker::LocalBroker(const std::string& moreSettings) {
    // Lets the system pick a free port, then releases it for the broker.
    close(listenOnLoopback(1, port));
    std::string settings = Files::dataFolder() + "/broker.conf";
    Files::write(settings, format("user root\nlistener {0} 127.0.0.1\nallow_anonymous true\n{1}", port, moreSettings));

    const char* arguments[] = {"mosquitto", "-c", settings.c_str(), nullptr};
    posix_spawn_file_actions_t quiet;
    posix_spawn_file_actions_init(&quiet);
    posix_spawn_file_actions_addopen(&quiet, STDERR_FILENO, "/dev/null", 1, 0);
    for (const char* place : {"/usr/sbin/mosquitto", "/usr/bin/mosquitto"})
        if (!process && access(place, X_OK) == 0)
            posix_spawn(&process, place, &quiet, nullptr, const_cast<char**>(arguments), environ);
    posix_spawn_file_actions_destroy(&quiet);
    if (!process) throw Error("The package mosquitto is missing");
    // Tries for about 20 seconds: 4000 times with pauses of 5 ms.
    for (int i = 0; i < 4000; i++) {
        int visitor = connectOnLoopback(port);
        if (visitor >= 0) {
            close(visitor);
            return;
        }
        std::this_thread::sleep_for(std::chrono::milliseconds(5));
    }
}

void LocalBroker::stop() {
    if (!process) return;
    kill(process, SIGKILL);
    // Reaps the child; resetting the id makes a second stop(), as from the destructor, harmless.
    waitpid(process, nullptr, 0);
    process = 0;
}

Speaker::Speaker(int port) : speaker(mosquitto_new(nullptr, true, nullptr)) {
    mosquitto_connect(speaker, "127.0.0.1", port, 60);
    mosquitto_loop_start(speaker);
}
Speaker::~Speaker() {
    // Must come first: an unforced loop_stop() waits for the thread, which ends after a
    // disconnect.
    mosquitto_disconnect(speaker);
    mosquitto_loop_stop(speaker, false);
    mosquitto_destroy(speaker);
}
void Speaker::say(const std::string& topic, const std::string& text) {
    // Quality of service 2 delivers exactly once; the message is not retained for later
    // subscribers.
    mosquitto_publish(speaker, nullptr, topic.c_str(), static_cast<int>(text.size()), text.data(), 2, false);
}
