#pragma once

#include "Game/Services/Connections/Analytics/Senders/ContactUsAnalytics.h"
#include "Game/Services/Connections/Analytics/Senders/GameplayScreenAnalytics.h"
#include "Game/Services/Content/Audio/ButtonFeedback.h"
#include "Game/Services/Foundation/InternetReachability/IInternetReachabilityProvider.h"
#include "Game/Services/Interface/Popups/NoInternetPopupService.h"
#include "Game/Services/Interface/Windows/Window.h"
#include "Game/Services/Player/Support/EmailSender.h"
#include "Game/Services/Player/Support/SupportSettings.h"
#include "Game/Settings/AddressView.h"

namespace Game::Settings {

struct IContactUsView : IAddressHost {
    Signal<> CloseSignal, SendSignal;
    Signal<bool> OnToggleChangedSignal;
    // The selected topic, in the player's language.
    virtual std::string SelectedTheme() const = 0;
};

// The topics work like radio buttons.
class ContactUsView : public AddressHostView<IContactUsView> {
    void PreInitialize() override {
        for (const auto& topic : m_topics->Children()) {
            On(topic->Get<Toggle>()->changed, [this, topic = topic.get()](bool isOn) {
                if (!isOn) return topic->Get<Toggle>()->SetSilently(true);
                for (const auto& other : m_topics->Children()) {
                    if (other.get() != topic) other->Get<Toggle>()->SetSilently(false);
                }
                OnToggleChangedSignal.Fire(true);
            });
        }
    }
    std::string SelectedTheme() const override {
        for (const auto& topic : m_topics->Children()) {
            if (!topic->Get<Toggle>()->isOn) continue;
            const auto* text = topic->Find("Text");
            return text ? text->Get<Label>()->text : "Unknown";
        }
        return {};
    }

    Control<Button> m_close{this, "Close", CloseSignal, Blocked::DuringShow};
    Control<Button> m_send{this, "Send", SendSignal, Blocked::DuringShow};
    Control<Object> m_topics{this, "Topics"};
};

class ContactUsPresenter : public Presenter<IContactUsView, ContactUsPayload> {
    using Presenter::Presenter;

    void Initialize() override {
        On(View().CloseSignal, [this] {
            Track("close");
            return ClosePopup();
        });
        On(View().SendSignal, [this] { return SendAsync(); });
        On(View().OnToggleChangedSignal, [this](bool) { Get<Services::Audio::ButtonFeedback>().Play(); });
        On(View().AddressCopied,
           [this](const std::string& address) { Get<Engine::Application>().window.SetClipboard(address); });
        m_analytics.SendPopupShowEvent({.placement = Payload().placement, .screenName = "contact_us"});
    }

    Task<> SendAsync() {
        Track("send_email");
        if (!m_internet.IsReachable()) {
            TaskSource<> retried;
            auto& popup = Get<Services::Popups::NoInternetPopupService>();
            co_await popup.ShowAsync({.onRetry = [retried]() mutable { retried.SetValue(); }, .placement = "contact_us"});
            co_await retried.Wait();
            co_await popup.CloseAsync();
            if (!m_internet.IsReachable()) co_return;
        }
        const auto mailId = Get<Services::Support::EmailSender>().TrySend(View().SelectedTheme());
        if (!mailId) co_return View().ShowAddress(Services::Support::ReadSupportSettings().emailAddress);
        Get<Services::Analytics::ContactUsAnalytics>().SendAnalytics(*mailId);
        co_await ClosePopup();
    }

    Task<> ClosePopup() {
        co_await CloseAsync();
        Payload().awaiter.SetValue();
    }

    void Track(const char* action) {
        m_analytics.SendPopupActionEvent({.placement = Payload().placement, .screenName = "contact_us", .action = action});
    }

    Services::Analytics::GameplayScreenAnalytics& m_analytics = Get();
    const Services::InternetReachability::IInternetReachabilityProvider& m_internet =
        Get<Services::InternetReachability::IInternetReachabilityProvider>();
};

}
