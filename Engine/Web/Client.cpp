#include "Engine/Web/Client.h"

#include <curl/curl.h>

#include <map>
#include <mutex>
#include <thread>

#include "Engine/Tasks/TaskSource.h"
#include "Engine/Web/Transfer.h"

namespace Engine::Web {

// Those who wait for an answer, by the number of their request. Only the main thread touches them.
struct Client::Waiting {
    uint64_t lastNumber = 0;
    std::map<uint64_t, TaskSource<Answer>> answers;
};

// The thread on which all transfers run. It takes orders from the main thread, and hands it the answers.
class Client::Network {
public:
    using Deliver = std::function<void(uint64_t number, Answer answer)>;

    explicit Network(Deliver deliver) : m_deliver(std::move(deliver)) {
        curl_global_init(CURL_GLOBAL_DEFAULT);
        m_multi = curl_multi_init();
        // The rest waits its turn: a server that is called too often at once drops calls.
        curl_multi_setopt(m_multi, CURLMOPT_MAX_HOST_CONNECTIONS, 8L);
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
        Order([this, number, request = std::move(request)]() mutable {
            auto& transfer = m_transfers[number] = std::make_unique<Transfer>(std::move(request));
            curl_multi_add_handle(m_multi, transfer->Handle());
        });
    }

    void Abort(uint64_t number) {
        Order([this, number] { End(number); });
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
            curl_multi_poll(m_multi, nullptr, 0, 60'000, nullptr);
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
                m_transfers, [&](const auto& each) { return each.second->Handle() == message->easy_handle; });
            if (message->msg != CURLMSG_DONE || done == m_transfers.end()) continue;
            const int result = message->data.result;
            curl_multi_remove_handle(m_multi, done->second->Handle());
            if (auto answer = done->second->Finish(result)) {
                const uint64_t number = done->first;
                End(number);
                m_deliver(number, std::move(*answer));
            } else {
                curl_multi_add_handle(m_multi, done->second->Handle());
            }
        }
    }

    void End(uint64_t number) {
        const auto found = m_transfers.find(number);
        if (found == m_transfers.end()) return;
        curl_multi_remove_handle(m_multi, found->second->Handle());
        m_transfers.erase(found);
    }

    Deliver m_deliver;
    CURLM* m_multi = nullptr;
    std::map<uint64_t, std::unique_ptr<Transfer>> m_transfers;
    bool m_isClosing = false;

    std::mutex m_mutex;
    std::vector<std::function<void()>> m_orders;
    std::thread m_thread;
};

Client::Client(Frame& frame) : m_waiting(std::make_shared<Waiting>()) {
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
    // Whoever still waits is told that nothing will come.
    std::exchange(m_waiting->answers, {}).clear();
}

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
    m_network->Start(number, std::move(request));
    co_return co_await answer.Wait(std::move(token));
}

}
