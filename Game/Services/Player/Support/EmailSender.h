#pragma once

#include "Game/Services/Content/Levels/ILevelProvider.h"
#include "Game/Services/Content/Localization/ILocalizationManager.h"
#include "Modules/Logging/ILogger.h"
#include "Modules/User/UserService.h"
#include "Platform/Device/BuildInfoProvider.h"
#include "Platform/Device/Device.h"
#include "Platform/Device/UrlOpener.h"

namespace Game::Services::Support {

// Opens an email to the support team in the player's mail application.
class EmailSender {
public:
    struct Sources {
        const Velmora::User::UserService& user;
        const Platform::BuildInfoProvider& buildInfo;
        const Localization::ILocalizationManager& localization;
        const Levels::ILevelProvider& levels;
        const Platform::Device& device;
    };

    EmailSender(Sources sources, std::string supportAddress, Platform::UrlOpener& urlOpener,
                Velmora::Logging::ILogger& logger);

    // Writes a new id into the email. Returns this id for analytics, or nullopt if no mail application is available.
    std::optional<std::string> TrySend(std::string_view topic);

private:
    std::string Body(const std::string& id) const;

    const Sources m_sources;
    const std::string m_supportAddress;
    Platform::UrlOpener& m_urlOpener;
    Velmora::Logging::ILogger& m_logger;
};

}
