#pragma once

#include "Engine/Composition/ServiceUser.h"
#include "Engine/Compression/Zip.h"
#include "Engine/Web/Client.h"
#include "Modules/Logging/ILogger.h"

namespace Game::Testers {

// Read from "SlackLogSettings.json", which lies beside the log file. These settings are never shipped, because they
// contain a secret token.
struct SlackLogSettings {
    std::string apiUrl = "https://slack.com/";
    std::string botToken;
    std::string channelId;
    bool IsConfigured() const { return !botToken.empty() && !channelId.empty(); }
    RECORD(SlackLogSettings);
};

using SlackAttachment = Engine::Compression::ZipEntry;

class SlackLogSender : Engine::ServiceUser {
public:
    using ServiceUser::ServiceUser;

    // Returns whether the log was sent.
    Engine::Task<bool> SendAsync(std::vector<SlackAttachment> attachments = {}, Engine::CancellationToken token = {});

private:
    std::filesystem::path SettingsFile() const;
    const SlackLogSettings& Settings();
    std::string ReadLog() const;
    std::string UserId() const;
    std::string Message() const;
    Engine::Task<std::string> Upload(std::string name, std::string content, Engine::CancellationToken token);
    Engine::Task<bool> Share(std::string fileId, std::string name, Engine::CancellationToken token);
    // Returns the body of the answer. Throws if the request fails.
    Engine::Task<std::string> Post(std::string url, std::string type, std::string body, bool isAuthorized,
                                   Engine::CancellationToken token);

    Velmora::Logging::IGlobalLogger& m_logger = Get();
    std::optional<SlackLogSettings> m_settings;
};

}
