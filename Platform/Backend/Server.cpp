#include "Platform/Backend/Server.h"

#include <httplib.h>

#include <condition_variable>
#include <deque>
#include <map>
#include <mutex>
#include <thread>

#include "Engine/Crypto/Hash.h"
#include "Engine/Json/JsonReader.h"
#include "Engine/Json/JsonWriter.h"
#include "Platform/Backend/CheckoutPage.h"
#include "Platform/Backend/Routes.h"

namespace Platform::Backend {

RECORD_MEMBERS(SimulatedFault, "Platform.Backend.SimulatedFault", route, times, delaySeconds, status, code, body,
               expireTokens)

int64_t UnixSeconds() {
    return std::chrono::duration_cast<std::chrono::seconds>(std::chrono::system_clock::now().time_since_epoch()).count();
}

namespace {

const Route* FindRoute(std::string_view name) {
    for (const auto& table : {AccountRoutes(), GameRoutes(), AssetRoutes(), WebShopRoutes()}) {
        for (const Route& route : table) {
            if (route.name == name) return &route;
        }
    }
    return nullptr;
}

// The body of an answer: either its data with a signature, or its error.
std::string Envelope(const Answer& answer, const std::string& secret) {
    Engine::JsonWriter writer;
    writer.StartObject();
    writer.Name("data");
    writer.Json(answer.error ? "null" : answer.data);
    writer.Name("error");
    if (answer.error) {
        writer.StartObject();
        writer.Name("message");
        writer.Text(answer.error->message);
        writer.Name("code");
        writer.Text(answer.error->code);
        writer.EndObject();
    } else {
        writer.Null();
    }
    writer.Name("sig");
    writer.Text(answer.error ? "" : Engine::Crypto::Md5(secret + answer.data));
    writer.Name("success");
    writer.Bool(!answer.error);
    writer.EndObject();
    return writer.Take();
}

}

// A pool that adds a thread whenever all are busy, so that a slow call does not delay others.
class Callers : public httplib::TaskQueue {
public:
    // Newer versions of the library expect whether the call was accepted, older ones expect nothing.
    using Accepted = decltype(std::declval<httplib::TaskQueue>().enqueue({}));
    Accepted enqueue(std::function<void()> call) override {
        std::scoped_lock lock(m_mutex);
        m_calls.push_back(std::move(call));
        if (m_calls.size() > m_idle) m_threads.emplace_back([this] { Work(); });
        m_wake.notify_one();
        return Accepted(true);
    }
    void shutdown() override {
        {
            std::scoped_lock lock(m_mutex);
            m_isOver = true;
        }
        m_wake.notify_all();
        for (std::thread& thread : m_threads) thread.join();
    }

private:
    void Work() {
        std::unique_lock lock(m_mutex);
        for (;;) {
            ++m_idle;
            m_wake.wait(lock, [this] { return !m_calls.empty() || m_isOver; });
            --m_idle;
            if (m_calls.empty()) return;
            const auto call = std::move(m_calls.front());
            m_calls.pop_front();
            lock.unlock();
            call();
            lock.lock();
        }
    }

    std::mutex m_mutex;
    std::condition_variable m_wake;
    std::deque<std::function<void()>> m_calls;
    std::vector<std::thread> m_threads;
    size_t m_idle = 0;
    bool m_isOver = false;
};

class Server::State {
    // The address of an order's page. With "/result" at its end, it is the address at which the game asks for the
    // order's state.
    static constexpr const char* CheckoutAddress = "/checkout/([0-9a-f]+)(/result)?";

public:
    explicit State(const ServerSettings& settings)
        : m_settings(settings),
          m_world{.accounts = Accounts(settings.accounts),
                  .events = EventLog(settings.accounts.empty() ? std::filesystem::path()
                                                               : settings.accounts.parent_path() / "events.jsonl"),
                  .configuration = settings.configuration,
                  .content = settings.content,
                  .webShop = settings.webShop} {
        m_server.new_task_queue = [] { return new Callers; };
        // Closes each connection after one request. An open connection would block its thread.
        m_server.set_keep_alive_max_count(1);
        if (!settings.content.empty()) m_server.set_mount_point("/content", settings.content.string());
        m_server.set_pre_routing_handler([this](const httplib::Request& request, httplib::Response& response) {
            const bool isContent = request.path.starts_with("/content/");
            const bool isAnswered = isContent && ApplyFault(request.path.substr(1), response);
            return isAnswered ? httplib::Server::HandlerResponse::Handled : httplib::Server::HandlerResponse::Unhandled;
        });
        if (settings.allowsFaults) {
            m_server.Post("/trouble", [this](const httplib::Request& request, httplib::Response&) {
                SimulateFault(Engine::FromJson<SimulatedFault>(request.body).value_or(SimulatedFault()));
            });
        }
        const auto visit = [this](const httplib::Request& request, httplib::Response& response) {
            Visit(request, response);
        };
        m_server.Get(CheckoutAddress, visit);
        m_server.Post(CheckoutAddress, visit);
        const auto handle = [this](const httplib::Request& request, httplib::Response& response) {
            Handle(request, response);
        };
        m_server.Get(".*", handle);
        m_server.Post(".*", handle);

        int listening = -1;
        m_server.set_socket_options([&](int socket) { listening = socket; });
        port = m_server.bind_to_any_port("127.0.0.1");
        if (port < 0) throw std::runtime_error("the backend finds no free port");
        m_world.webShopUrl = "http://127.0.0.1:" + std::to_string(port) + "/checkout/";
        // By default only five connections can queue; others would retry after a second.
        listen(listening, SOMAXCONN);
        m_thread = std::thread([this] { m_server.listen_after_bind(); });
        while (!m_server.is_running()) std::this_thread::sleep_for(std::chrono::milliseconds(1));
    }

    ~State() {
        EndFaults();
        m_server.stop();
        m_thread.join();
    }

    void SimulateFault(SimulatedFault fault) {
        std::scoped_lock lock(m_mutex);
        if (fault.expireTokens) m_world.sessions.ExpireAll();
        constexpr double LongestDelay = 1e6;  // more could overflow the clock
        fault.delaySeconds = std::min(fault.delaySeconds, LongestDelay);
        if (fault.delaySeconds > 0 || fault.status != 0) m_faults.push_back(std::move(fault));
    }

    void EndFaults() {
        std::scoped_lock lock(m_mutex);
        m_faults.clear();
        ++m_endCount;
        m_faultsEnded.notify_all();
    }

    int CallsTo(std::string_view route) {
        std::scoped_lock lock(m_mutex);
        const auto calls = m_calls.find(route);
        return calls == m_calls.end() ? 0 : calls->second;
    }

    int port = 0;

private:
    void Handle(const httplib::Request& request, httplib::Response& response) {
        const std::string route = RouteOf(request.path);
        if (ApplyFault(route, response)) return;
        const Answer answer = AnswerTo(request, route);
        response.status = answer.error ? answer.error->status : answer.status;
        response.set_content(Envelope(answer, m_settings.secret), "application/json");
    }

    // Answers the browser that shows the page of an order, and the game when it asks for the result.
    void Visit(const httplib::Request& request, httplib::Response& response) {
        if (ApplyFault(request.path.substr(1), response)) return;
        const std::string purchaseId = request.matches[1];
        const bool isQuestion = request.matches[2].matched;
        std::scoped_lock lock(m_mutex);
        if (request.method == "POST" && !isQuestion) EndCheckout(m_world, purchaseId, request.get_param_value("choice"));
        if (isQuestion) {
            const auto result = DescribeCheckout(m_world, purchaseId);
            response.status = result ? 200 : 404;
            response.set_content(result.value_or("{}"), "application/json");
        } else {
            response.set_header("Cache-Control", "no-store");
            response.set_content(CheckoutPage(m_world, purchaseId, request.get_header_value("Accept-Language")),
                                 "text/html; charset=utf-8");
        }
    }

    // Counts a call. A simulated fault may delay it, answer it with an error, or both. Returns whether it was answered.
    bool ApplyFault(const std::string& route, httplib::Response& response) {
        std::unique_lock lock(m_mutex);
        const SimulatedFault fault = NextFault(route);
        m_faultsEnded.wait_for(lock, std::chrono::duration<double>(fault.delaySeconds),
                               [this, ends = m_endCount] { return m_endCount != ends; });
        lock.unlock();
        if (fault.status == 0) return false;
        response.status = fault.status;
        const Error error{fault.status, fault.code, "trouble"};
        response.set_content(fault.body.empty() ? Envelope(error, m_settings.secret) : fault.body, "application/json");
        return true;
    }

    // Returns the name of the route, which follows the game's end point. Some names in the game begin with a slash,
    // which is removed: "/quillbrook//api/health/ping" becomes "api/health/ping".
    std::string RouteOf(std::string_view path) const {
        const std::string start = "/" + m_settings.gameEndPoint + "/";
        if (!path.starts_with(start)) return {};
        path.remove_prefix(start.size());
        return std::string(path.substr(std::min(path.find_first_not_of('/'), path.size())));
    }

    SimulatedFault NextFault(const std::string& route) {
        ++m_calls[route];
        const auto next = std::ranges::find_if(
            m_faults, [&](const SimulatedFault& fault) { return route.find(fault.route) != std::string::npos; });
        if (next == m_faults.end()) return {};
        SimulatedFault fault = *next;
        if (--next->times <= 0) m_faults.erase(next);
        return fault;
    }

    Answer AnswerTo(const httplib::Request& request, const std::string& name) {
        const Route* route = FindRoute(name);
        if (!route) return Error{404, "Undefined", "there is no " + request.path};
        std::string content = "{}";
        if (request.method == "POST") {
            if (auto signedContent = SignedContent(request.body)) {
                content = std::move(*signedContent);
            } else {
                return Error{400, "ApiSigException", "wrong signature"};
            }
        }

        std::scoped_lock lock(m_mutex);
        Call call{.world = m_world, .route = name, .content = content};
        if (route->access == Access::Player) {
            const Session* session = m_world.sessions.FindByAccessToken(request.get_header_value("X-API-KEY"));
            if (session && session->isTakenOver) {
                return Error{409, "MultiplyAccountException", "the account is in use on another device"};
            }
            if (session && !session->isExpired) call.player = m_world.accounts.Find(session->userId);
            if (!call.player) return Error{401, "ApiJwtException", "the access token is unknown or has expired"};
        }
        return route->function(call);
    }

    // The content of a signed body. Returns nothing if the signature is wrong.
    std::optional<std::string> SignedContent(const std::string& body) const {
        std::string_view content;
        std::string signature;
        try {
            Engine::JsonReader::Validate(body);
            Engine::JsonReader reader(body);
            reader.Next();
            while (reader.Next() == Engine::JsonToken::Name) {
                const std::string name = reader.Text();
                reader.Next();
                if (name == "sig") signature = reader.Text();
                if (const std::string_view value = reader.Skip(); name == "request_data") content = value;
            }
        } catch (const Engine::JsonError&) {
            return std::nullopt;
        }
        if (signature != Engine::Crypto::Md5(m_settings.secret + std::string(content))) return std::nullopt;
        return std::string(content);
    }

    const ServerSettings m_settings;
    httplib::Server m_server;
    std::thread m_thread;

    std::mutex m_mutex;  // guards everything below
    World m_world;
    std::vector<SimulatedFault> m_faults;
    int m_endCount = 0;
    std::condition_variable m_faultsEnded;
    std::map<std::string, int, std::less<>> m_calls;
};

Server::Server(const ServerSettings& settings) : m_state(std::make_unique<State>(settings)) {}

Server::~Server() = default;

std::string Server::Url() const { return "http://127.0.0.1:" + std::to_string(m_state->port); }

void Server::SimulateFault(SimulatedFault fault) { m_state->SimulateFault(std::move(fault)); }

void Server::EndFaults() { m_state->EndFaults(); }

int Server::CallsTo(std::string_view route) const { return m_state->CallsTo(route); }

}
