#include "Game/Services/Player/Support/EmailSender.h"

namespace Game::Services::Support {

static std::string EscapeUrl(std::string_view text) {
    static constexpr std::string_view Plain = "ABCDEFGHIJKLMNOPQRSTUVWXYZabcdefghijklmnopqrstuvwxyz0123456789-_.~";
    static constexpr char Digits[] = "0123456789ABCDEF";
    std::string escaped;
    for (const char character : text) {
        if (Plain.find(character) != std::string_view::npos) {
            escaped += character;
        } else {
            const auto byte = static_cast<unsigned char>(character);
            escaped += {'%', Digits[byte >> 4], Digits[byte & 15]};
        }
    }
    return escaped;
}

EmailSender::EmailSender(Sources sources, std::string supportAddress, Platform::UrlOpener& urlOpener,
                         Velmora::Logging::ILogger& logger)
    : m_sources(sources), m_supportAddress(std::move(supportAddress)), m_urlOpener(urlOpener), m_logger(logger) {}

std::optional<std::string> EmailSender::TrySend(std::string_view topic) {
    const std::string id = Engine::Crypto::NewGuid();
    const std::string subject = EscapeUrl("Quillbrook Deck - " + std::string(topic));
    if (m_urlOpener.Open("mailto:" + m_supportAddress + "?subject=" + subject + "&body=" + EscapeUrl(Body(id)))) return id;
    m_logger.Error("{0} | {1} Error during email sending - {2}", "EmailSender", "TrySend",
                   "no mail application is available");
    return std::nullopt;
}

// The player writes the message above the "-".
std::string EmailSender::Body(const std::string& id) const {
    const auto& [user, buildInfo, localization, levels, device] = m_sources;
    std::string body = "\n\n-";
    const auto add = [&](std::string_view line, const auto&... values) {
        const Velmora::Logging::LogValue all[] = {Velmora::Logging::LogValue(values)...};
        body += "\n" + Velmora::Logging::Fill(line, all);
    };
    add("balance_id: {0}", levels.LevelID() < 0 ? std::string() : std::to_string(levels.LevelID()));
    add("Mail_id\t: {0}", id);
    add("App locale: {0}", localization.SelectedLocaleCode());
    add("Device Language: {0}", device.language);
    add("Version: {0} ({1})", device.applicationVersion, buildInfo.GetBuildVersion());
    add("OS: {0}", device.operatingSystem);
    add("Device: {0}", device.model);
    if (user.Account() && user.Account()->userId != 0) add("User id {0}", user.Account()->userId);
    return body;
}

}
