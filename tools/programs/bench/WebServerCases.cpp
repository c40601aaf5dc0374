// The app's web server beside nginx: the same folder, the same load tool, one request a connection. tools/bench fetches both.
#include "app/webserver/EmbeddedWebServerComponent.h"
#include "engine/base/Strings.h"
#include "engine/network/Http.h"
#include "engine/scene/Engine.h"
#include "engine/storage/Files.h"
#include "engine/storage/Folders.h"
#include "tools/programs/bench/Bench.h"
#include <csignal>
#include <fstream>
#include <regex>
#include <spawn.h>
#include <sys/wait.h>

using namespace engine;

namespace bench {

namespace {

// The slash in front is for the address. Where the files are written, + 1 skips it, because
// joining a folder with an absolute path would drop the folder.
constexpr char smallFile[] = "/game-wrapper/small.js", video[] = "/video/large.mp4";
// A pattern for Format: doubled braces come out as single ones, {0} is the port, {1} the folder to
// serve and {2} the user for the workers.
constexpr char nginxSettings[] = R"(daemon off; worker_processes auto; pid nginx.pid; error_log stderr crit; user {2};
events {{}}
http {{
    access_log off; sendfile on; tcp_nopush on; keepalive_timeout 0;
    client_body_temp_path t; proxy_temp_path t; fastcgi_temp_path t; uwsgi_temp_path t; scgi_temp_path t;
    server {{ listen 127.0.0.1:{0}; root {1}; }}
}})";

// An nginx process that lives as long as this object. The destructor's body ends the process
// before the members go, so its folder is still there while it shuts down.
class Nginx {
public:
    Nginx() {
        std::ofstream(folder / "nginx.conf")
            << Format(nginxSettings, port, PersistentFolder().string(), getuid() ? "nobody" : "root");
        // With -p the folder becomes the prefix, so the relative names of the settings, the pid
        // file and the temporary folders all resolve inside it. The null ends the list for
        // posix_spawnp.
        const char* const words[] = {"nginx", "-e", "stderr", "-p", folder.Path().c_str(), "-c", "nginx.conf", nullptr};
        if (posix_spawnp(&process, "nginx", nullptr, nullptr, const_cast<char* const*>(words), environ))
            throw std::runtime_error("there is no nginx; run this through tools/bench");
        // The process exists before it listens, so this asks up to 500 times, with 10 ms between,
        // until an answer arrives.
        for (int i = 0; i < 500 && !SendHttp({.url = Format("http://127.0.0.1:{0}/", port)}).Arrived(); ++i)
            std::this_thread::sleep_for(std::chrono::milliseconds(10));
    }
    ~Nginx() {
        kill(process, SIGTERM);
        // Collects the ended child, which would otherwise stay behind as a zombie, and holds the
        // folder until nginx is gone.
        waitpid(process, nullptr, 0);
    }

    // Port 0 lets the system choose a free one. The listener is a temporary of this expression, so
    // it is gone before nginx wants the port.
    const int port = (*TcpListener::Open(0))->Port();

private:
    TemporaryFolder folder;
    pid_t process = 0;
};

double RequestsASecond(int port, const std::string& path, int connections) {
    const std::string command =
        Format("wrk -t2 -c{2} -d2s -H 'Connection: close' http://127.0.0.1:{0}{1}", port, path, connections);
    const std::unique_ptr<FILE, decltype(&pclose)> tool(popen(command.c_str(), "r"), pclose);
    std::string report(4096, '\0');
    report.resize(std::fread(report.data(), 1, report.size(), tool.get()));
    std::smatch rate;
    // Error pages can be served quickly too, so a report that mentions them must not count as a
    // rate.
    if (Contains(report, "Non-2xx") || !std::regex_search(report, rate, std::regex(R"(Requests/sec: *([0-9.]+))")))
        throw std::runtime_error("the load tool says: " + report);
    return std::stod(rate[1]);
}

// Our server, running inside this process, and the files that both servers offer from the
// persistent folder. The engine is declared before the reference to its component and has to stay
// so, since members are made in that order.
class Servers {
public:
    Servers() {
        (void)WriteFile(PersistentFolder() / (smallFile + 1), std::string(4000, 'a'));
        (void)WriteFile(PersistentFolder() / (video + 1), std::string(100'000'000, 'v'));
    }

    // They take turns, and the middle one of five counts.
    double TimeBesideNginx(const std::string& path, int connections) const {
        const Nginx nginx;
        std::vector<double> ratios;
        // Nginx's rate divided by ours, so more than 1 means that ours is slower: 30,000 against
        // 20,000 requests gives 1.5.
        while (ratios.size() < 5)
            ratios.push_back(RequestsASecond(nginx.port, path, connections) / RequestsASecond(ours.Port(), path, connections));
        std::ranges::sort(ratios);
        return ratios[2];
    }

    double GrowthWhileServing(const std::string& path) const {
        // Writing 5 here resets VmHWM, the peak of resident memory. The stream is a temporary, so
        // the 5 has reached the kernel before the next line reads the value. The load tool is a
        // process of its own and doesn't count.
        std::ofstream("/proc/self/clear_refs") << 5; // the peak begins anew
        const double before = MegabytesOf(getpid(), "VmHWM");
        RequestsASecond(ours.Port(), path, 6);
        return MegabytesOf(getpid(), "VmHWM") - before;
    }

private:
    const Engine engine;
    using Server = app::EmbeddedWebServerComponent;
    const Server& ours = engine.App().Kept().Add<Server>([](Server& made) { made.port = 0; });
};

}

void WebServerCases(Bench& bench) {
    bench.Measure("web server: small files, beside nginx", 2, "x", [] { return Servers().TimeBesideNginx(smallFile, 6); });
    bench.Measure("web server: a video of 100 MB, beside nginx", 1.25, "x", [] { return Servers().TimeBesideNginx(video, 2); });
    bench.Measure("web server: memory for that video", 10, "MB", [] { return Servers().GrowthWhileServing(video); });
}

}
