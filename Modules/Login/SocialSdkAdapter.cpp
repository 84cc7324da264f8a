#include "Modules/Login/SocialSdkAdapter.h"

namespace Velmora::Login {

Engine::Task<SocialLoginResult> SocialSdkAdapter::Login(Engine::CancellationToken token) {
    token.ThrowIfCancelled();
    if (m_question) {
        const auto question = *m_question;
        co_return co_await question.Wait(token);
    }
    // If the call was cancelled before the player answered, the next call asks again.
    struct Leave {
        SocialSdkAdapter& adapter;
        ~Leave() { adapter.m_question.reset(); }
    };
    const Leave leave{*this};
    auto question = m_question.emplace();
    AskPlayer([question](SocialLoginResult answer) mutable { question.SetValue(std::move(answer)); });
    co_return co_await question.Wait(token);
}

Engine::Task<SocialLoginResult> SocialSdkAdapter::QuickLogin(Engine::CancellationToken) { co_return std::nullopt; }

Engine::Task<SocialLoginResult> GoogleSdkAdapter::QuickLogin(Engine::CancellationToken) {
    if (!m_platform.IsAuthenticated()) co_return std::nullopt;
    co_return m_platform.LocalUserId();
}

void GoogleSdkAdapter::AskPlayer(std::function<void(SocialLoginResult)> answer) {
    m_platform.Authenticate([this, answer = std::move(answer)](bool isSuccess) {
        answer(isSuccess ? SocialLoginResult(m_platform.LocalUserId()) : std::nullopt);
    });
}

Engine::Task<SocialLoginResult> FacebookSdkAdapter::QuickLogin(Engine::CancellationToken) {
    if (!m_sdk.IsInitialized() || m_sdk.CurrentUserId().empty()) co_return std::nullopt;
    co_return m_sdk.CurrentUserId();
}

void FacebookSdkAdapter::AskPlayer(std::function<void(SocialLoginResult)> answer) {
    if (!m_sdk.IsInitialized()) {
        m_logger.Error("[FacebookAuthAdapter] SDK is not initialized. Make sure to call FB.Init().");
        return answer(std::nullopt);
    }
    m_sdk.LogInWithReadPermissions(m_permissions, [answer = std::move(answer)](std::string userId) {
        answer(userId.empty() ? std::nullopt : SocialLoginResult(std::move(userId)));
    });
}

}
