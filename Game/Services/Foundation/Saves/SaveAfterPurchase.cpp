#include "Game/Services/Foundation/Saves/SaveAfterPurchase.h"

namespace Game::Services::Saves {

Engine::Task<> SaveAfterPurchase(UserDataService& userData, Engine::Frame& frame,
                                 std::function<void(const std::string&)> onFailure) {
    constexpr double RetrySeconds = 2;
    bool isSaved = false;
    while (!isSaved) {
        try {
            co_await userData.SavePlayerDataAsync();
            co_return;
        } catch (const std::exception& error) {
            onFailure(error.what());
        }
        // Any other successful save also writes the purchase.
        const auto listening = userData.OnDataChanged([&] { isSaved = true; });
        isSaved = false;  // OnDataChanged reports an earlier save at once, and that save may lack the purchase
        const double next = frame.Time() + RetrySeconds;
        co_await frame.Until([&] { return isSaved || frame.Time() >= next; });
    }
}

}
