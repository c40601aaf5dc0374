#include "engine/network/Tcp.h"
#include <netinet/in.h>
#include <netinet/tcp.h>
#include <poll.h>
#include <sys/socket.h>
#include <thread>
#include <unistd.h>

namespace engine {

namespace {

void SwitchOn(int socket, int level, int option) {
    const int on = 1;
    setsockopt(socket, level, option, &on, sizeof on);
}

}

TcpConnection::~TcpConnection() {
    close(socket);
}

bool TcpConnection::Read(std::string& into, double seconds) {
    pollfd wanted{.fd = socket, .events = POLLIN};
    int ready = 0;
    do ready = poll(&wanted, 1, int(seconds * 1000));
    while (ready < 0 && errno == EINTR);
    if (ready <= 0) return false;

    char buffer[16384];
    const ssize_t count = recv(socket, buffer, sizeof buffer, 0);
    if (count > 0) into.append(buffer, std::size_t(count));
    return count > 0;
}

bool TcpConnection::Write(std::string_view bytes) {
    while (!bytes.empty()) {
        const ssize_t count = send(socket, bytes.data(), bytes.size(), MSG_NOSIGNAL);
        if (count >= 0) bytes.remove_prefix(std::size_t(count));
        else if (errno != EINTR) return false;
    }
    return true;
}

void TcpConnection::Close() {
    shutdown(socket, SHUT_RDWR);
}

Result<std::unique_ptr<TcpListener>> TcpListener::Open(int port) {
    const std::string cannot = "cannot listen on port " + std::to_string(port) + ": ";
    if (port < 0 || port > 65535) return Failure{cannot + "there is no such port"};
    std::unique_ptr<TcpListener> listener(new TcpListener(::socket(AF_INET, SOCK_STREAM | SOCK_CLOEXEC, 0)));
    SwitchOn(listener->socket, SOL_SOCKET, SO_REUSEADDR);
    const sockaddr_in address{.sin_family = AF_INET, .sin_port = htons(port), .sin_addr = {htonl(INADDR_LOOPBACK)}};
    const bool bound = bind(listener->socket, reinterpret_cast<const sockaddr*>(&address), sizeof address) == 0;
    if (!bound || listen(listener->socket, SOMAXCONN) != 0) return Failure{cannot + std::generic_category().message(errno)};
    return listener;
}

TcpListener::~TcpListener() {
    close(socket);
}

int TcpListener::Port() const {
    sockaddr_in address{};
    socklen_t size = sizeof address;
    getsockname(socket, reinterpret_cast<sockaddr*>(&address), &size);
    return ntohs(address.sin_port);
}

std::unique_ptr<TcpConnection> TcpListener::Accept() {
    while (true) {
        const int accepted = accept4(socket, nullptr, nullptr, SOCK_CLOEXEC);
        if (accepted >= 0) {
            SwitchOn(accepted, IPPROTO_TCP, TCP_NODELAY);
            return std::make_unique<TcpConnection>(accepted);
        }
        if (errno == EINVAL) return nullptr;
        std::this_thread::sleep_for(std::chrono::milliseconds(10)); // out of descriptors, or a client that gave up
    }
}

void TcpListener::Close() {
    shutdown(socket, SHUT_RDWR);
}

}
