#include <fcntl.h>
#include <signal.h>
#include <sys/wait.h>
#include <unistd.h>

#include <thread>

#include "homeserver/tests/TestFamily.h"

namespace homeserver {
namespace {

/// The program as `./run` starts it.
class ProgramTest : public TestFamily {
protected:
    ProgramTest() { server_.reset(); }

    pid_t Begin(std::initializer_list<const char*> options) {
        std::filesystem::remove(portFile_);
        const std::string data = folder_ / "data";
        std::vector<const char*> words = {HOMESERVER_PROGRAM, "--data",      data.c_str(),     "--content",
                                          folder_.c_str(),    "--port-file", portFile_.c_str()};
        words.insert(words.end(), options);
        words.push_back(nullptr);
        const pid_t program = fork();
        if (program == 0) {
            freopen((folder_ / "log").c_str(), "w", stderr);
            freopen("/dev/null", "w", stdout);
            execv(HOMESERVER_PROGRAM, const_cast<char**>(words.data()));
            _exit(127);
        }
        return program;
    }

    /// Returns once it answers.
    pid_t Launch(std::initializer_list<const char*> options) {
        const pid_t program = Begin(options);
        int port = 0;
        while (!(std::ifstream(portFile_) >> port) && waitpid(program, nullptr, WNOHANG) == 0)
            std::this_thread::yield();
        client_ = std::make_unique<Client>(port);
        return program;
    }

    static int End(pid_t program) {
        kill(program, SIGTERM);
        int status = 0;
        waitpid(program, &status, 0);
        return status;
    }

    std::string portFile_ = folder_ / "port";
};

TEST_F(ProgramTest, AnswersUntilItIsToldToEnd) {
    const pid_t program = Launch({});
    EXPECT_EQ(client_->Get("/").status, 200);
    EXPECT_EQ(client_->Send("POST", "/control/trouble", "server-error").status, 404) << "only with --control";
    EXPECT_EQ(End(program), 0);
    EXPECT_EQ(client_->Get("/").status, 0);
}

TEST_F(ProgramTest, TroublesBeginAndEndWhileItRuns) {
    const pid_t program = Launch({"--control", "--trouble", "update-required"});
    EXPECT_EQ(client_->Get("/").status, 426);
    EXPECT_EQ(client_->Send("POST", "/control/trouble", "end").status, 200);
    EXPECT_EQ(client_->Get("/").status, 200);
    EXPECT_EQ(client_->Send("POST", "/control/trouble", "server-error").status, 200);
    EXPECT_EQ(client_->Get("/").status, 500);
    End(program);
}

TEST_F(ProgramTest, EndsWithTheProgramThatHoldsItsInput) {
    for (const bool isRunning : {true, false}) {  // or only just begun
        int input[2], life[2];
        ASSERT_EQ(pipe2(input, O_CLOEXEC), 0);
        ASSERT_EQ(pipe2(life, O_CLOEXEC), 0);
        const pid_t starter = fork();
        if (starter == 0) {
            dup2(input[0], STDIN_FILENO);
            dup(life[1]);  // open in the server, too
            if (isRunning)
                Launch({"--with-input"});
            else
                Begin({"--with-input"});
            raise(SIGKILL);
        }
        for (const int end : {input[0], input[1], life[1]}) close(end);
        waitpid(starter, nullptr, 0);
        char none = 0;
        EXPECT_EQ(read(life[0], &none, 1), 0) << "waits until the server has ended";
        close(life[0]);
    }
}

TEST_F(ProgramTest, WhatWasAnsweredSurvivesAKill) {
    pid_t program = Launch({});
    const std::string form = "email=dana@home.org&password1=blue+whale&password2=blue+whale&terms_accepted=true";
    EXPECT_EQ(client_->Send("POST", "/api/users/api-register_v1/", form).status, 200);
    kill(program, SIGKILL);
    waitpid(program, nullptr, 0);

    program = Launch({});
    const std::string logIn = "email=dana@home.org&password=blue+whale";
    EXPECT_EQ(client_->Send("POST", "/api/users/api-login/", logIn).status, 403) << "known, but not verified";
    End(program);
}

}  // namespace
}  // namespace homeserver
