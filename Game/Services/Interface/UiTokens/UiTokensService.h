#pragma once

#include <map>
#include <memory>
#include <string>

#include "Engine/Interface/Area.h"
#include "Engine/Objects/Reference.h"

// Places on the screen that others can ask for by name, such as the counter to which coins fly.
namespace Game::Services::UiTokens {

struct UiToken {
    std::string tokenId;
    Engine::Handle<Engine::Object> object;

    Engine::Area* Area() const { return object ? object->Get<Engine::Area>() : nullptr; }
};

// A token as a component: the template says which object it is, its own unless said.
class UiTokenComponent : public Engine::Component {
public:
    std::string tokenId;
    Engine::Reference<Engine::Object> object;
    RECORD(UiTokenComponent);

    UiToken Token() const { return {tokenId, object ? object.Get() : &Owner()}; }
};

// The places that are known now. Wrong use throws std::logic_error, also every call after it was ended.
class UiTokensActivity {
public:
    const UiToken& Get(std::string_view tokenId) const;
    // Null if it is not there now.
    Engine::Object* Find(std::string_view tokenId) const;
    void Add(UiToken token);
    void Remove(std::string_view tokenId);
    void Dispose();

private:
    void ThrowIfDisposed() const;

    std::map<std::string, UiToken, std::less<>> m_tokens;
    bool m_isDisposed = false;
};

// Whoever registers a place keeps the activity, and asks it to forget the place again.
class UiTokensService {
public:
    ~UiTokensService();

    // Null if there is none.
    const std::shared_ptr<UiTokensActivity>& CurrentActivity() const { return m_activity; }
    std::shared_ptr<UiTokensActivity> BeginActivity();
    void EndActivity();

private:
    std::shared_ptr<UiTokensActivity> m_activity;
};

}
