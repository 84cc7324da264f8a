#pragma once

#include <chrono>
#include <memory>

#include "Engine/Frame/Frame.h"
#include "Engine/Tasks/Task.h"
#include "Engine/Web/Request.h"

namespace Engine::Web {

// All transfers run on one separate thread, so that slow frames or a paused game do not delay them. Answers arrive at
// the start of a frame. Redirects to another server are not followed, because that server would get the request's
// headers.
class Client {
public:
    explicit Client(Frame& frame);
    Client(const Client&) = delete;
    ~Client();

    // Failures are returned as an answer, not thrown. Cancelling or destroying the task aborts the transfer.
    Task<Answer> Send(Request request, CancellationToken token = {});

    // Blocks until every answer has arrived, or until `patience` has passed since the newest unanswered request was sent.
    // The next frame delivers the answers. For tests in which game time runs faster than the network.
    void WaitForAnswers(std::chrono::milliseconds patience);

private:
    class Network;
    struct Waiting;

    Frame& m_frame;
    std::shared_ptr<Waiting> m_waiting;
    std::unique_ptr<Network> m_network;
};

}
