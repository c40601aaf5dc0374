// For tests: a connection to this machine that sends whatever bytes it is given.
#pragma once
#include "engine/network/Tcp.h"
#include <fcntl.h>
#include <netinet/in.h>
#include <sys/socket.h>

namespace engine {

// Keeps the number beside the connection that owns and closes it, for calls that TcpConnection
// does not offer. The number must be declared first, since the connection is built from it.
class TestClient {
public:
    explicit TestClient(int port, int family = AF_INET)
        : socket(::socket(family, SOCK_STREAM | SOCK_CLOEXEC, 0)), connection(Descriptor(socket)) {
        const sockaddr_in four{.sin_family = AF_INET, .sin_port = htons(port), .sin_addr = {htonl(INADDR_LOOPBACK)}};
        const sockaddr_in6 six{.sin6_family = AF_INET6, .sin6_port = htons(port), .sin6_addr = in6addr_loopback};
        if (family == AF_INET) (void)connect(socket, reinterpret_cast<const sockaddr*>(&four), sizeof four);
        else (void)connect(socket, reinterpret_cast<const sockaddr*>(&six), sizeof six);
        // Connecting still blocks, so the handshake is over by here. From now on calls must not
        // block, or the time limits of TcpConnection would not hold. A failed connect shows only
        // in later sends and reads.
        fcntl(socket, F_SETFL, O_NONBLOCK);
    }

    bool Send(std::string_view bytes) { return connection.Write(bytes, patience); }
    void StopSending() const { shutdown(socket, SHUT_WR); }
    // Until the server hangs up, or is silent for so long.
    std::string ReadAll(double seconds = patience) {
        std::string all;
        while (connection.Read(all, seconds)) {
        }
        return all;
    }
    std::string Ask(std::string_view request) {
        Send(request);
        return ReadAll();
    }

private:
    static constexpr double patience = 30;
    int socket;
    TcpConnection connection;
};

}
