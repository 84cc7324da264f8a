#include "Engine/Web/Client.h"

#include <curl/curl.h>

#include <condition_variable>
#include <map>
#include <mutex>
#include <thread>

#include "Engine/Tasks/TaskSource.h"
#include "Engine/Web/Transfer.h"

namespace Engine::Web {

// The callers that wait for an answer, by the number of their request. Only the main thread uses this.
struct Client::Waiting {
    uint64_t lastNumber = 0;
    std::map<uint64_t, TaskSource<Answer>> answers;
};

// The thread on which all transfers run. It takes orders from the main thread and returns the answers to it.
class Client::Network {
public:
    using Clock = std::chrono::steady_clock;
    using Deliver = std::function<void(uint64_t number, Answer answer)>;

    explicit Network(Deliver deliver) : m_deliver(std::move(deliver)) {
        curl_global_init(CURL_GLOBAL_DEFAULT);
        m_multi = curl_multi_init();
        // The limit for connections to one server. Further transfers wait in a queue, because a server rejects too many
        // simultaneous calls. The limit is high enough that a few slow transfers do not block the others.
        curl_multi_setopt(m_multi, CURLMOPT_MAX_HOST_CONNECTIONS, 32L);
        m_thread = std::thread([this] { Run(); });
    }

    ~Network() {
        Order([this] { m_isClosing = true; });
        m_thread.join();
        while (!m_transfers.empty()) End(m_transfers.begin()->first);
        curl_multi_cleanup(m_multi);
        curl_global_cleanup();
    }

    void Start(uint64_t number, Request request) {
        {
            std::scoped_lock lock(m_mutex);
            m_unansweredSince[number] = Clock::now();
        }
        Order([this, number, request = std::move(request)]() mutable {
            m_transfers.emplace(number, std::make_unique<Transfer>(std::move(request)));
            Begin(number);
        });
    }

    void Abort(uint64_t number) {
        Order([this, number] {
            End(number);
            Forget(number);
        });
    }

    void WaitForAnswers(std::chrono::milliseconds patience) {
        std::unique_lock lock(m_mutex);
        // The request with the highest number was sent last.
        while (!m_unansweredSince.empty()) {
            const auto end = m_unansweredSince.rbegin()->second + patience;
            if (Clock::now() >= end) return;
            m_answered.wait_until(lock, end);
        }
    }

private:
    void Order(std::function<void()> order) {
        {
            std::scoped_lock lock(m_mutex);
            m_orders.push_back(std::move(order));
        }
        curl_multi_wakeup(m_multi);
    }

    void Run() {
        while (true) {
            TakeOrders();
            if (m_isClosing) return;
            int running = 0;
            curl_multi_perform(m_multi, &running);
            TakeAnswers();
            curl_multi_poll(m_multi, nullptr, 0, EndOverdue(), nullptr);
        }
    }

    void TakeOrders() {
        std::vector<std::function<void()>> orders;
        {
            std::scoped_lock lock(m_mutex);
            orders.swap(m_orders);
        }
        for (auto& order : orders) order();
    }

    void TakeAnswers() {
        int left = 0;
        while (const CURLMsg* message = curl_multi_info_read(m_multi, &left)) {
            const auto done = std::ranges::find_if(
                m_transfers, [&](const auto& each) { return each.second->CurlHandle() == message->easy_handle; });
            if (message->msg != CURLMSG_DONE || done == m_transfers.end()) continue;
            Finish(done->first, message->data.result);
        }
    }

    // Ends all transfers that have timed out, and returns the milliseconds until the next timeout. curl has a timeout
    // of its own, but ignores it while a transfer waits in the queue.
    int EndOverdue() {
        constexpr int longest = 60'000;
        const auto now = Clock::now();
        auto next = now + std::chrono::milliseconds(longest);
        std::vector<uint64_t> overdue;
        for (const auto& [number, end] : m_timeoutTimes) {
            if (end <= now) overdue.push_back(number);
            next = std::min(next, end);
        }
        for (const uint64_t number : overdue) Finish(number, CURLE_OPERATION_TIMEDOUT);
        return static_cast<int>(std::chrono::ceil<std::chrono::milliseconds>(std::max(next - now, {})).count());
    }

    void Begin(uint64_t number) {
        // Slightly later than curl's own timeout, which has a better error message.
        constexpr double grace = 0.1;
        Transfer& transfer = *m_transfers.at(number);
        const std::chrono::duration<double> time(transfer.TimeoutSeconds() + grace);
        m_timeoutTimes[number] = Clock::now() + std::chrono::duration_cast<Clock::duration>(time);
        curl_multi_add_handle(m_multi, transfer.CurlHandle());
    }

    void Finish(uint64_t number, int result) {
        Transfer& transfer = *m_transfers.at(number);
        curl_multi_remove_handle(m_multi, transfer.CurlHandle());
        if (auto answer = transfer.Finish(result)) {
            End(number);
            m_deliver(number, std::move(*answer));
            Forget(number);
        } else {
            Begin(number);
        }
    }

    void End(uint64_t number) {
        const auto found = m_transfers.find(number);
        if (found == m_transfers.end()) return;
        curl_multi_remove_handle(m_multi, found->second->CurlHandle());
        m_transfers.erase(found);
        m_timeoutTimes.erase(number);
    }

    void Forget(uint64_t number) {
        {
            std::scoped_lock lock(m_mutex);
            m_unansweredSince.erase(number);
        }
        m_answered.notify_all();
    }

    Deliver m_deliver;
    CURLM* m_multi = nullptr;
    std::map<uint64_t, std::unique_ptr<Transfer>> m_transfers;
    std::map<uint64_t, Clock::time_point> m_timeoutTimes;
    bool m_isClosing = false;

    std::mutex m_mutex;
    std::vector<std::function<void()>> m_orders;
    std::map<uint64_t, Clock::time_point> m_unansweredSince;
    std::condition_variable m_answered;
    std::thread m_thread;
};

Client::Client(Frame& frame) : m_frame(frame), m_waiting(std::make_shared<Waiting>()) {
    m_network = std::make_unique<Network>([&frame, waiting = std::weak_ptr(m_waiting)](uint64_t number, Answer answer) {
        frame.Post([waiting, number, answer = std::move(answer)]() mutable {
            const auto all = waiting.lock();
            if (!all) return;
            if (auto one = all->answers.extract(number)) one.mapped().SetValue(std::move(answer));
        });
    });
}

Client::~Client() {
    m_network.reset();
    // Destroying the sources cancels the callers that still wait for an answer.
    std::exchange(m_waiting->answers, {}).clear();
}

void Client::WaitForAnswers(std::chrono::milliseconds patience) { m_network->WaitForAnswers(patience); }

Task<Answer> Client::Send(Request request, CancellationToken token) {
    token.ThrowIfCancelled();
    const uint64_t number = ++m_waiting->lastNumber;
    TaskSource<Answer>& answer = m_waiting->answers[number];

    struct Leave {
        Client& client;
        uint64_t number;
        ~Leave() {
            if (client.m_waiting->answers.erase(number) && client.m_network) client.m_network->Abort(number);
        }
    };
    const Leave leave{*this, number};
    // `onReceived` is only called and destroyed on the main thread. It is no longer called when this task has ended.
    const auto onReceived = std::make_shared<const std::function<void(uint64_t)>>(std::move(request.onReceived));
    if (*onReceived) {
        request.onReceived = [&frame = m_frame, told = std::weak_ptr(onReceived)](uint64_t receivedBytes) {
            frame.Post([told, receivedBytes] {
                if (const auto tell = told.lock()) (*tell)(receivedBytes);
            });
        };
    }
    m_network->Start(number, std::move(request));
    co_return co_await answer.Wait(std::move(token));
}

}
