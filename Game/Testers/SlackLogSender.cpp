#include "Game/Testers/SlackLogSender.h"

#include "Engine/Crypto/Hash.h"
#include "Engine/Files/Files.h"
#include "Engine/Records/RecordJson.h"
#include "Modules/Logging/LogManager.h"
#include "Modules/User/UserService.h"
#include "Modules/Utils/TimeText.h"
#include "Platform/Device/BuildInfoProvider.h"
#include "Platform/Device/Device.h"

namespace Game::Testers {

using Engine::CancellationToken;
using Engine::Task;
using Engine::Web::Escape;
using Velmora::Logging::LogManager;

static constexpr const char* LogFileName = "Current.log";
static constexpr const char* Form = "application/x-www-form-urlencoded";

struct GetUploadUrlResponse {
    bool ok = false;
    std::string upload_url;
    std::string file_id;
    RECORD(GetUploadUrlResponse);
};

struct CompleteUploadFile {
    std::string id;
    std::string title;
    RECORD(CompleteUploadFile);
};

struct CompleteUploadResponse {
    bool ok = false;
    std::string error;
    RECORD(CompleteUploadResponse);
};

RECORD_MEMBERS(SlackLogSettings, "SlackLogSettings", apiUrl, botToken, channelId)
RECORD_MEMBERS(GetUploadUrlResponse, "GetUploadUrlResponse", ok, upload_url, file_id)
RECORD_MEMBERS(CompleteUploadFile, "CompleteUploadFile", id, title)
RECORD_MEMBERS(CompleteUploadResponse, "CompleteUploadResponse", ok, error)

std::filesystem::path SlackLogSender::SettingsFile() const {
    return Get<LogManager>().PathToLogs().parent_path() / "SlackLogSettings.json";
}

const SlackLogSettings& SlackLogSender::Settings() {
    if (!m_settings) {
        m_settings = Engine::FromJson<SlackLogSettings>(Engine::Files::Read(SettingsFile()).value_or(""))
                         .value_or(SlackLogSettings());
    }
    return *m_settings;
}

Task<bool> SlackLogSender::SendAsync(std::vector<SlackAttachment> attachments, CancellationToken token) {
    if (!Settings().IsConfigured()) {
        m_logger.Error(
            "[SlackLogSender] SlackLogSettings is missing or not configured. Create a 'SlackLogSettings' asset in a "
            "Resources folder and fill BotToken/ChannelId.");
        m_logger.Information("[SlackLogSender] The settings are read from {0}", SettingsFile().string());
        co_return false;
    }
    try {
        std::erase_if(attachments, [](const auto& attachment) { return attachment.name.empty(); });
        attachments.insert(attachments.begin(), {LogFileName, ReadLog()});
        const auto now = Engine::ToLocal(Get<Engine::Frame>().Clock().UtcNow());
        const std::string name = "logs_" + UserId() + "_" + Velmora::Utils::WriteTime(now, "%Y%m%d_%H%M%S") + ".zip";
        const std::string fileId = co_await Upload(name, Engine::Compression::Zip(attachments), token);
        co_return !fileId.empty() && co_await Share(fileId, name, token);
    } catch (const std::exception& error) {
        m_logger.Error("[{0}] Failed to send logs to Slack: {1}", "SlackLogSender", error.what());
    }
    co_return false;
}

std::string SlackLogSender::ReadLog() const {
    const auto file = Get<LogManager>().PathToLogs();
    return Engine::Files::Read(file).value_or("Log file 'Current.log' was not found at " + file.string());
}

// Returns the id of the uploaded file, or an empty text if the upload is refused.
Task<std::string> SlackLogSender::Upload(std::string name, std::string content, CancellationToken token) {
    const std::string body =
        co_await Post(Settings().apiUrl + "api/files.getUploadURLExternal", Form,
                      "filename=" + Escape(name) + "&length=" + std::to_string(content.size()), true, token);
    const auto place = Engine::FromJson<GetUploadUrlResponse>(body);
    if (!place || !place->ok) {
        m_logger.Error("[SlackLogSender] getUploadURLExternal returned error: {0}", body);
        co_return "";
    }
    if (place->upload_url.empty() || place->file_id.empty()) co_return "";

    const std::string border = Engine::Crypto::NewGuid();
    const std::string part = "--" + border + "\r\nContent-Disposition: form-data; name=\"file\"; filename=\"" + name +
                             "\"\r\nContent-Type: application/zip\r\n\r\n" + content + "\r\n--" + border + "--\r\n";
    co_await Post(place->upload_url, "multipart/form-data; boundary=" + border, part, false, token);
    co_return place->file_id;
}

Task<bool> SlackLogSender::Share(std::string fileId, std::string name, CancellationToken token) {
    const std::string files = "[" + Engine::ToJson(CompleteUploadFile{fileId, name}) + "]";
    const std::string& channel = Settings().channelId;
    const std::string body = co_await Post(
        Settings().apiUrl + "api/files.completeUploadExternal", Form,
        "files=" + Escape(files) + "&channel_id=" + Escape(channel) + "&initial_comment=" + Escape(Message()), true, token);
    const auto answer = Engine::FromJson<CompleteUploadResponse>(body);
    if (!answer || !answer->ok) {
        m_logger.Error("[SlackLogSender] completeUpload returned error: {0}", body);
        co_return false;
    }
    m_logger.Information("[SlackLogSender] Uploaded log archive to Slack channel '{0}'.", channel);
    co_return true;
}

Task<std::string> SlackLogSender::Post(std::string url, std::string type, std::string body, bool isAuthorized,
                                       CancellationToken token) {
    Engine::Web::Request request{.method = Engine::Web::Method::Post,
                                 .url = std::move(url),
                                 .headers = {{"Content-Type", std::move(type)}},
                                 .body = std::move(body)};
    if (isAuthorized) request.headers.push_back({"Authorization", "Bearer " + Settings().botToken});
    Engine::Web::Answer answer = co_await Get<Engine::Web::Client>().Send(std::move(request), std::move(token));
    if (answer.outcome != Engine::Web::Outcome::Success) throw std::runtime_error(answer.error);
    co_return std::move(answer.body);
}

std::string SlackLogSender::UserId() const {
    const auto& account = Get<Velmora::User::UserService>().Account();
    return account && account->userId != 0 ? std::to_string(account->userId) : "unknown";
}

std::string SlackLogSender::Message() const {
    const auto& build = Get<Platform::BuildInfoProvider>();
    const auto& device = Get<Platform::Device>();
    const auto field = [](const char* name, const std::string& value) {
        return "*" + std::string(name) + ":* `" + (value.empty() ? "-" : value) + "`";
    };
    // Always "Development", because the version for players cannot send logs.
    return ":page_facing_up: *Client Logs* | Development\n\n" + field("UserID", UserId()) + " | " +
           field("App Version", device.applicationVersion) + " | " + field("Build", build.GetBuildVersion()) + "\n" +
           field("Branch", build.GetBranchName()) + " | " + field("Commit", build.GetCommitHash()) + "\n" +
           field("Device", device.model) + " | " + field("OS", device.operatingSystem);
}

}
