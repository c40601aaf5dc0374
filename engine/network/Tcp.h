// A listener on the loopback addresses and its connections. Their calls block, so they are for threads of their own.
#pragma once
#include "engine/base/Result.h"
#include <atomic>
#include <cstdint>
#include <memory>
#include <string_view>
#include <vector>

namespace engine {

// An open file or socket, which is closed when this goes.
class Descriptor {
public:
    explicit Descriptor(int number = -1) : number(number) {}
    Descriptor(Descriptor&& other) : number(std::exchange(other.number, -1)) {}
    ~Descriptor();

    explicit operator bool() const { return number >= 0; }
    int Number() const { return number; }

private:
    int number;
};

// Each call gives false if the peer has gone, or has not moved for so many seconds.
class TcpConnection {
public:
    explicit TcpConnection(Descriptor socket) : socket(std::move(socket)) {}

    // Waits for bytes and appends them.
    bool Read(std::string& into, double seconds);
    // With `more`, they wait to share a packet with what follows.
    bool Write(std::string_view bytes, double seconds, bool more = false);
    // Also false if the file ends early.
    bool WriteFile(const Descriptor& file, std::int64_t first, std::int64_t count, double seconds);
    // Sends no more, and reads what still comes for so long: one who is cut off while sending never sees the answer.
    void CloseGently(double seconds);
    // From any thread: ends the connection, and wakes whoever reads or writes.
    void Close();

private:
    // After a call that failed: waits until it may be tried again.
    bool MayRetry(short event, double seconds);

    Descriptor socket;
};

// Listens on 127.0.0.1 and, where the machine has it, ::1: else another program could answer for "localhost".
class TcpListener {
public:
    // Port 0 takes a free one. A port that was just closed can be opened again at once.
    static Result<std::unique_ptr<TcpListener>> Open(int port);

    int Port() const { return port; }
    // Waits for the next connection; none once the listener is closed. Several threads may wait.
    std::unique_ptr<TcpConnection> Accept();
    // From any thread.
    void Close();

private:
    TcpListener();
    // 0, or the system's error.
    int Listen(int family);

    int port = 0;
    std::vector<Descriptor> sockets;
    Descriptor arrivals, closing;
    std::atomic<bool> closed = false;
};

}
