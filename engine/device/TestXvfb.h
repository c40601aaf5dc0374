// For tests: an X display of this process's own, which ends with it.
#pragma once
#include <csignal>
#include <stdexcept>
#include <string>
#include <sys/prctl.h>
#include <unistd.h>

namespace engine {

// Its name, such as ":5"; it picks a free number itself. Left to reset after its last client, it could drop the next one.
inline const std::string& TestXvfb() {
    static const std::string name = [] {
        int ends[2];
        if (pipe(ends) != 0) throw std::runtime_error("no pipe");
        const std::string telling = std::to_string(ends[1]);
        if (fork() == 0) {
            prctl(PR_SET_PDEATHSIG, SIGTERM);
            close(STDOUT_FILENO); // or whoever runs the test would wait for it
            execlp("Xvfb", "Xvfb", "-displayfd", telling.c_str(), "-screen", "0", "1280x1280x24", "-nolisten", "tcp", "-noreset",
                   nullptr);
            _exit(1);
        }
        close(ends[1]);
        std::string number;
        for (char digit; read(ends[0], &digit, 1) == 1 && digit != '\n';) number += digit;
        close(ends[0]);
        if (number.empty()) throw std::runtime_error("Xvfb did not start");
        return ":" + number;
    }();
    return name;
}

}
