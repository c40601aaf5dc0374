// A listener on the loopback address and its connections. Their calls block, so they are for threads of their own.
#pragma once
#include "engine/base/Result.h"
#include <memory>
#include <string_view>

namespace engine {

class TcpConnection {
public:
    explicit TcpConnection(int socket) : socket(socket) {}
    TcpConnection(const TcpConnection&) = delete;
    ~TcpConnection();

    // Waits for bytes and appends them. False if the peer has gone, or was silent for that long.
    bool Read(std::string& into, double seconds);
    bool Write(std::string_view bytes);
    // From any thread: ends the connection, and wakes whoever reads or writes.
    void Close();

private:
    int socket;
};

class TcpListener {
public:
    // Port 0 takes a free one. A port that was just closed can be opened again at once.
    static Result<std::unique_ptr<TcpListener>> Open(int port);
    TcpListener(const TcpListener&) = delete;
    ~TcpListener();

    int Port() const;
    // Waits for the next connection; none once the listener is closed.
    std::unique_ptr<TcpConnection> Accept();
    // From any thread.
    void Close();

private:
    explicit TcpListener(int socket) : socket(socket) {}
    int socket;
};

}
