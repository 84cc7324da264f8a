#include "Game/Services/Interface/UiTokens/UiTokensService.h"

#include <stdexcept>

namespace Game::Services::UiTokens {

RECORD_MEMBERS(UiTokenComponent, "UiToken", tokenId, object)

void UiTokensActivity::ThrowIfDisposed() const {
    if (m_isDisposed) throw std::logic_error("UiTokensActivity");
}

const UiToken& UiTokensActivity::Get(std::string_view tokenId) const {
    ThrowIfDisposed();
    const auto found = m_tokens.find(tokenId);
    if (found == m_tokens.end()) throw std::out_of_range("there is no token '" + std::string(tokenId) + "'");
    return found->second;
}

Engine::Object* UiTokensActivity::Find(std::string_view tokenId) const {
    ThrowIfDisposed();
    const auto found = m_tokens.find(tokenId);
    return found == m_tokens.end() ? nullptr : found->second.object.Get();
}

void UiTokensActivity::Add(UiToken token) {
    ThrowIfDisposed();
    const std::string id = token.tokenId;
    if (!m_tokens.emplace(id, std::move(token)).second) {
        throw std::invalid_argument("tokenId '" + id + "' has already added");
    }
}

void UiTokensActivity::Remove(std::string_view tokenId) {
    ThrowIfDisposed();
    const auto found = m_tokens.find(tokenId);
    if (found == m_tokens.end()) throw std::invalid_argument("tokenId '" + std::string(tokenId) + "' doesn't exist");
    m_tokens.erase(found);
}

void UiTokensActivity::Dispose() {
    m_isDisposed = true;
    m_tokens.clear();
}

UiTokensService::~UiTokensService() {
    if (m_activity) m_activity->Dispose();
}

std::shared_ptr<UiTokensActivity> UiTokensService::BeginActivity() {
    if (m_activity) throw std::logic_error("CurrentActivity already set");
    m_activity = std::make_shared<UiTokensActivity>();
    return m_activity;
}

void UiTokensService::EndActivity() {
    if (!m_activity) throw std::logic_error("CurrentActivity is null");
    std::exchange(m_activity, nullptr)->Dispose();
}

}
