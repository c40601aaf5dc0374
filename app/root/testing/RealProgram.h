// The built program as a process of its own, on this process's data folder and in a real window (see TestXvfb).
#pragma once
#include <functional>
#include <string>
#include <sys/types.h>

namespace app {

class RealProgram {
public:
    explicit RealProgram(const std::string& link = "");
    RealProgram(const RealProgram&) = delete;
    ~RealProgram(); // kills it

    // How often its log says this; the log is that of all that ran in this folder.
    static int Count(const std::string& piece);
    static std::string Log();
    // Whether this is in the name of the state that it entered last, such as "OnCatalog".
    static bool IsIn(const std::string& state);
    // Looks again and again, for three minutes.
    static bool Until(const std::function<bool()>& condition);

    pid_t Id() const { return process; }
    void Terminate() const;
    bool EndsWell();

private:
    pid_t process;
};

}
