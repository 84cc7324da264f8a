#pragma once

#include <chrono>
#include <memory>

#include "Engine/Frame/Frame.h"
#include "Engine/Tasks/Task.h"
#include "Engine/Web/Request.h"

namespace Engine::Web {

// Talks to servers. Requests travel on a thread of their own, so neither a slow frame nor a paused game holds them up;
// answers arrive at the start of a frame. Certificates are checked, and a redirect is followed only to the server that
// was asked, because it would carry the headers along.
class Client {
public:
    explicit Client(Frame& frame);
    Client(const Client&) = delete;
    ~Client();

    // Every failure is an answer. Cancelling, or ending the task, breaks the transfer off.
    Task<Answer> Send(Request request, CancellationToken token = {});

    // Stands still until the next frame brings every answer, but for none longer than `patience` after it was asked for. Time
    // may run faster than the network in a test.
    void WaitForAnswers(std::chrono::milliseconds patience);

private:
    class Network;
    struct Waiting;

    Frame& m_frame;
    std::shared_ptr<Waiting> m_waiting;
    std::unique_ptr<Network> m_network;
};

}
