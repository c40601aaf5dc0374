/*
 * Gives blocking calls with time limits on top of non-blocking sockets. Read, Write and WriteFile
 * try the system call first and let MayRetry poll when it would have blocked, so the seconds limit
 * each wait without progress and not the whole transfer. The listener puts its sockets and an
 * eventfd into one epoll set, where Accept waits without limit. Close sets the flag before it
 * signals the eventfd, so a thread that wakes finds the listener closed.
 */
#include "engine/network/Tcp.h"
#include <csignal>
#include <netinet/in.h>
#include <netinet/tcp.h>
#include <poll.h>
#include <sys/epoll.h>
#include <sys/eventfd.h>
#include <sys/sendfile.h>
#include <sys/socket.h>
#include <thread>
#include <unistd.h>

namespace engine {

namespace {

void SwitchOn(const Descriptor& socket, int level, int option) {
    const int on = 1;
    setsockopt(socket.Number(), level, option, &on, sizeof on);
}

bool Watch(const Descriptor& watcher, const Descriptor& watched) {
    // Level-triggered: what stays readable is reported again at each wait, so one write to the
    // eventfd, which nobody reads, wakes all waiting threads. The number in data tells Accept
    // which socket to take from.
    epoll_event wanted{.events = EPOLLIN, .data = {.fd = watched.Number()}};
    return epoll_ctl(watcher.Number(), EPOLL_CTL_ADD, watched.Number(), &wanted) == 0;
}

// Unlike send, sendfile cannot be told to spare the process this signal when the peer has gone.
void BlockBrokenPipeInThisThread() {
    sigset_t broken;
    sigemptyset(&broken);
    sigaddset(&broken, SIGPIPE);
    pthread_sigmask(SIG_BLOCK, &broken, nullptr);
}

}

Descriptor::~Descriptor() {
    if (number >= 0) close(number);
}

bool TcpConnection::MayRetry(short event, double seconds) {
    // Judges by errno, so nothing may come between the failed call and this.
    if (errno != EAGAIN && errno != EINTR) return false;
    pollfd wanted{.fd = socket.Number(), .events = event};
    // 0.2 seconds become 200 ms. Without the max, a negative rest of time from CloseGently could
    // make poll wait forever.
    const int ready = poll(&wanted, 1, int(std::max(seconds, 0.0) * 1000));
    return ready > 0 || (ready < 0 && errno == EINTR);
}

bool TcpConnection::Read(std::string& into, double seconds) {
    char buffer[16384];
    ssize_t count = 0;
    do count = recv(socket.Number(), buffer, sizeof buffer, 0);
    while (count < 0 && MayRetry(POLLIN, seconds));
    if (count > 0) into.append(buffer, std::size_t(count));
    return count > 0;
}

bool TcpConnection::Write(std::string_view bytes, double seconds, bool more) {
    while (!bytes.empty()) {
        const ssize_t count = send(socket.Number(), bytes.data(), bytes.size(), MSG_NOSIGNAL | (more ? MSG_MORE : 0));
        if (count >= 0) bytes.remove_prefix(std::size_t(count));
        else if (!MayRetry(POLLOUT, seconds)) return false;
    }
    return true;
}

bool TcpConnection::WriteFile(const Descriptor& file, std::int64_t first, std::int64_t count, double seconds) {
    BlockBrokenPipeInThisThread();
    for (off_t at = first, end = first + count; at < end;) {
        const ssize_t sent = sendfile(socket.Number(), file.Number(), &at, std::size_t(end - at));
        // sendfile moves `at` itself. 0 before the end means that the file has shrunk, and going
        // on would loop forever.
        if (sent == 0 || (sent < 0 && !MayRetry(POLLOUT, seconds))) return false;
    }
    return true;
}

void TcpConnection::CloseGently(double seconds) {
    using Time = std::chrono::steady_clock;
    shutdown(socket.Number(), SHUT_WR);
    const auto end = Time::now() + std::chrono::duration<double>(seconds);
    // Two limits: the remaining time bounds the wait for a silent peer, the clock stops one that
    // keeps sending.
    for (std::string rest; Read(rest, std::chrono::duration<double>(end - Time::now()).count()) && Time::now() < end;)
        rest.clear();
}

void TcpConnection::Close() {
    // The number stays open until destruction; closed now, it could be reused for another file
    // while a thread still reads from it.
    shutdown(socket.Number(), SHUT_RDWR);
}

TcpListener::TcpListener() : arrivals(epoll_create1(EPOLL_CLOEXEC)), closing(eventfd(0, EFD_CLOEXEC)) {}

Result<std::unique_ptr<TcpListener>> TcpListener::Open(int port) {
    const std::string cannot = "cannot listen on port " + std::to_string(port) + ": ";
    if (port < 0 || port > 65535) return Failure{cannot + "there is no such port"};
    // A port that is free on the one address may be taken on the other.
    for (int triesLeft = port == 0 ? 20 : 0;; --triesLeft) {
        std::unique_ptr<TcpListener> listener(new TcpListener);
        listener->port = port;
        int error = Watch(listener->arrivals, listener->closing) ? listener->Listen(AF_INET) : errno;
        if (!error) error = listener->Listen(AF_INET6);
        const bool onlyIpv6IsMissing = listener->sockets.size() == 1 && (error == EAFNOSUPPORT || error == EADDRNOTAVAIL);
        if (!error || onlyIpv6IsMissing) return listener;
        if (triesLeft == 0) return Failure{cannot + std::generic_category().message(error)};
    }
}

int TcpListener::Listen(int family) {
    Descriptor socket(::socket(family, SOCK_STREAM | SOCK_CLOEXEC | SOCK_NONBLOCK, 0));
    if (!socket) return errno;
    SwitchOn(socket, SOL_SOCKET, SO_REUSEADDR);
    SwitchOn(socket, IPPROTO_TCP, TCP_NODELAY); // its connections inherit that
    sockaddr_in four{.sin_family = AF_INET, .sin_port = htons(port), .sin_addr = {htonl(INADDR_LOOPBACK)}};
    sockaddr_in6 six{.sin6_family = AF_INET6, .sin6_port = htons(port), .sin6_addr = in6addr_loopback};
    auto* address = family == AF_INET ? reinterpret_cast<sockaddr*>(&four) : reinterpret_cast<sockaddr*>(&six);
    socklen_t size = family == AF_INET ? sizeof four : sizeof six;
    if (bind(socket.Number(), address, size) != 0 || listen(socket.Number(), SOMAXCONN) != 0) return errno;
    if (getsockname(socket.Number(), address, &size) != 0 || !Watch(arrivals, socket)) return errno;
    port = ntohs(family == AF_INET ? four.sin_port : six.sin6_port);
    sockets.push_back(std::move(socket));
    return 0;
}

std::unique_ptr<TcpConnection> TcpListener::Accept() {
    while (!closed) {
        epoll_event arrival{};
        if (epoll_wait(arrivals.Number(), &arrival, 1, -1) != 1 || closed) continue;
        // Several threads can wake for one connection; those that come late get EAGAIN and wait
        // again.
        Descriptor accepted(accept4(arrival.data.fd, nullptr, nullptr, SOCK_CLOEXEC | SOCK_NONBLOCK));
        if (accepted) return std::make_unique<TcpConnection>(std::move(accepted));
        // The connection stays queued and epoll would report it at once, so without the pause this
        // would spin.
        if (errno != EAGAIN) std::this_thread::sleep_for(std::chrono::milliseconds(10)); // out of descriptors, for now
    }
    return nullptr;
}

void TcpListener::Close() {
    closed = true;
    for (const Descriptor& socket : sockets) shutdown(socket.Number(), SHUT_RDWR);
    eventfd_write(closing.Number(), 1);
}

}
