#pragma once

#include <functional>
#include <string>
#include <vector>

#include "Platform/SignIn/SignInPrompt.h"

namespace Platform {

// Signs the player in with Facebook.
class FacebookSdk {
public:
    virtual ~FacebookSdk() = default;

    // Signing in is only possible when this is true.
    virtual bool IsInitialized() const = 0;
    // Initialises the SDK and then calls `done`. `IsInitialized` tells whether it has succeeded.
    virtual void Init(std::function<void()> done) = 0;
    // Reports that the application is in use.
    virtual void ActivateApp() = 0;
    // The id of the signed-in user, or empty.
    virtual std::string CurrentUserId() const = 0;
    // Asks the player to sign in. `done` gets the id of the user, or an empty text if the player declined.
    virtual void LogInWithReadPermissions(std::vector<std::string> permissions,
                                          std::function<void(std::string userId)> done) = 0;
    virtual void LogOut() = 0;
};

class FacebookStandIn : public FacebookSdk {
public:
    explicit FacebookStandIn(Engine::Frame& frame) : prompt(frame, "facebook-player") {}

    bool IsInitialized() const override { return isInitialized; }
    void Init(std::function<void()> done) override { done(); }
    void ActivateApp() override { ++activations; }
    std::string CurrentUserId() const override { return userId; }
    void LogInWithReadPermissions(std::vector<std::string> permissions,
                                  std::function<void(std::string userId)> done) override {
        askedPermissions = std::move(permissions);
        prompt.Show([this, done = std::move(done)](const std::string& player) {
            userId = player;
            done(player);
        });
    }
    void LogOut() override { userId.clear(); }

    SignInPrompt prompt;
    bool isInitialized = true;
    int activations = 0;
    std::string userId;
    std::vector<std::string> askedPermissions;
};

}
