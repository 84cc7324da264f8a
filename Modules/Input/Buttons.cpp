#include "Modules/Input/Buttons.h"

#include "Engine/Interface/Button.h"
#include "Engine/Objects/WorldService.h"
#include "Platform/Device/UrlOpener.h"

namespace Velmora::Input {

RECORD_MEMBERS(ButtonWithVibration, "ButtonWithVibration", vibrationType, enabledVibration)
RECORD_MEMBERS(WebRedirectionButton, "WebRedirectionButton", defaultUrl)

void ButtonWithVibration::OnAwake() {
    auto* button = Owner().Get<Engine::Button>();
    if (!button) return;
    m_clicked = button->clicked.Subscribe([this] {
        auto* vibration = enabledVibration ? Engine::WorldService<IVibrationService>::Find(World()) : nullptr;
        if (vibration) vibration->Play(vibrationType);
    });
}

void WebRedirectionButton::OnAwake() {
    auto* button = Owner().Get<Engine::Button>();
    if (!button) return;
    m_clicked = button->clicked.Subscribe([this] {
        const std::string& url = m_runtimeUrl.empty() ? defaultUrl : m_runtimeUrl;
        auto* browser = url.empty() ? nullptr : Engine::WorldService<Platform::UrlOpener>::Find(World());
        if (browser) browser->Open(url);
    });
}

}
