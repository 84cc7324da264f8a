#pragma once

#include <deque>
#include <filesystem>

#include "Engine/Composition/ServiceUser.h"
#include "Engine/Tasks/TaskScope.h"
#include "Modules/Analytics/IAnalyticsService.h"
#include "Modules/Analytics/InHouse/InHouseFileProvider.h"
#include "Modules/Analytics/InHouse/InHouseSending.h"
#include "Modules/Http/AuthorizedHttpRequestService.h"
#include "Modules/Lifecycle/ApplicationEventsInvoker.h"
#include "Modules/Logging/ModuleLoggers.h"

namespace Velmora::Analytics::InHouse {

// Sends events to our own backend. SendEvent only copies the event. Several times a second, the events are converted to
// text and sent in batches. Events that cannot be sent yet are written to the disk, so that they are not lost when the
// game ends. An event keeps its id when it is sent again, so that the backend doesn't count it twice.
class InHouseAnalyticsElement : public IAnalyticsElement,
                                public IInHouseAnalyticsInitializer,
                                public Lifecycle::IApplicationEventsListener,
                                Engine::ServiceUser {
public:
    InHouseAnalyticsElement(Engine::Container& services, const InHouseAnalyticsSettings& settings,
                            const std::filesystem::path& dataFolder);
    ~InHouseAnalyticsElement() override;

    AnalyticsType Type() const override { return AnalyticsType::InHouse; }
    void SendEvent(const EventParams& event) override;
    void Initialize(const BaseParams& params) override;
    void ConfigureParams(const RuntimeParams& params) override { m_configHash = params.configHash; }
    void ForgetPlayer() override;

    Engine::Task<> OnPause(bool isPaused) override;
    Engine::Task<> OnFocus(bool hasFocus) override;

private:
    void SetInBackground(bool isInBackground);
    Engine::Task<> Update();
    void FillBuffer();
    Engine::Task<> TrySendEvents();
    std::vector<EventInfo> GetBatch();
    bool RemoveBatch(const std::vector<EventInfo>& sent);
    void WriteEventsToDisk();

    static constexpr size_t MaxEventsInMemory = 2000;

    const InHouseAnalyticsSettings& m_settings;
    const User::UserService& m_user = Get();
    Engine::Frame& m_frame = Get();
    Logging::ILogger& m_logger = Get<Logging::InHouseAnalyticsLogger>();

    std::deque<PoolEventInfo> m_intake;
    std::deque<EventInfo> m_buffer;
    InHouseFileProvider m_files;
    InHouseAnalyticsRequestBuilder m_requests;
    InHouseSendBackoffProvider m_sending;
    InHouseSendBackoffProvider m_writing;

    int32_t m_sessionId = 0;
    std::string m_configHash;
    bool m_isInitialized = false;
    bool m_isForgetting = false;
    bool m_isInBackground = false;
    bool m_sendsInBackground = false;  // allows one more request after the player has left
    std::optional<Engine::CancellationSource> m_underWay;
    Engine::Subscription m_listening;
    Engine::TaskScope m_work;
};

}
