#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "Game/Services/Interface/LoadingScreen/LoadingScreenService.h"
#include "Game/Services/Interface/Popups/LoaderWithSpinnerPopupService.h"
#include "Game/Services/Interface/Popups/NoInternetPopupService.h"
#include "Game/Services/Interface/Windows/Window.h"
#include "Modules/Memory/MemoryContextRoot.h"
#include "Modules/Windows/IWindowsVariantResolver.h"
#include "Tests/Game/Windows/TestPlayer.h"

namespace Game {
namespace {

using Velmora::Windows::WindowId;

struct NoWindows : Velmora::Windows::IWindowsVariantResolver {
    Velmora::Windows::WindowRegistrationId Resolve(const Velmora::Windows::WindowRegistrationId&) override {
        return Velmora::Windows::WindowRegistrationId("Missing");
    }
};

struct CoveringWindowsTest : testing::Test {
    Engine::Task<> OpenStartup() {
        startup.Set(co_await player.Get<Velmora::Windows::WindowsService>().ShowAsync(
            GameWindowsNames::StartupLoadingScreen, player.Get<Velmora::Memory::MemoryContextRoot>().MemoryContext()));
    }

    TestPlayer player;
    Services::LoadingScreen::LoadingScreenService& loading = player.Get<Services::LoadingScreen::LoadingScreenService>();
    Services::LoadingScreen::StartupLoadingWindowLifetime& startup =
        player.Get<Services::LoadingScreen::StartupLoadingWindowLifetime>();
    Velmora::Ads::BannerSuppressionService& banner = player.Get<Velmora::Ads::BannerSuppressionService>();

    bool IsLoadingScreenOpen() { return player.IsOpen(GameWindowsNames::LoadingScreen); }
};

TEST_F(CoveringWindowsTest, TheLoadingScreenStaysForAtLeastASecondAndUntilItsLastRelease) {
    const auto opened = OpenStartup();
    TaskSource<> first, last;
    loading.Acquire();
    loading.Acquire();
    player.Wait(0.3);
    EXPECT_TRUE(IsLoadingScreenOpen());
    EXPECT_FALSE(player.IsOpen(GameWindowsNames::StartupLoadingScreen))
        << "the loading screen replaces the startup loading screen";
    EXPECT_TRUE(banner.IsSuppressed());

    loading.Release(first);
    EXPECT_TRUE(first.IsDone());
    loading.Release(last);
    player.Wait(0.5);
    EXPECT_TRUE(IsLoadingScreenOpen()) << "the loading screen stays for at least a second";
    EXPECT_FALSE(last.IsDone());
    player.Wait(1);
    EXPECT_FALSE(IsLoadingScreenOpen());
    EXPECT_TRUE(last.IsDone());
    EXPECT_FALSE(banner.IsSuppressed());

    TaskSource<> tooOften;
    loading.Release(tooOften);
    EXPECT_TRUE(tooOften.IsDone());
}

TEST_F(CoveringWindowsTest, TheLoadingScreenStaysIfItIsAcquiredBeforeItHasClosed) {
    TaskSource<> gone;
    loading.Acquire();
    loading.Acquire();
    loading.ForceRelease(gone);
    player.Wait(0.5);
    loading.Acquire();
    player.Wait(2);
    EXPECT_TRUE(IsLoadingScreenOpen());
    EXPECT_FALSE(gone.IsDone());
    loading.Release();
    player.Wait(0.5);
    EXPECT_TRUE(gone.IsDone());
}

TEST_F(CoveringWindowsTest, TheLoadingScreenOpensAgainWheneverItIsAcquired) {
    for (double pause = 0; pause < 0.6; pause += 0.05) {
        SCOPED_TRACE(pause);
        loading.Acquire();
        player.Wait(1.5);
        loading.Release();
        player.Wait(pause);
        loading.Acquire();
        player.Wait(1.5);
        EXPECT_TRUE(IsLoadingScreenOpen());
        loading.Release();
        player.Wait(2);
        EXPECT_FALSE(IsLoadingScreenOpen());
    }
    EXPECT_THAT(player.Problems(), testing::IsEmpty());
}

TEST_F(CoveringWindowsTest, AReleaseCompletesIfTheLoadingScreenCannotOpen) {
    TestPlayer other([](Engine::Container& container) {
        container.Single<NoWindows>([](Engine::Container&) { return std::make_unique<NoWindows>(); })
            .As<Velmora::Windows::IWindowsVariantResolver>();
    });
    auto& service = other.Get<Services::LoadingScreen::LoadingScreenService>();
    TaskSource<> gone;
    service.Acquire();
    service.Release(gone);
    other.Wait(2);
    EXPECT_TRUE(gone.IsDone());
    EXPECT_FALSE(other.Get<Velmora::Ads::BannerSuppressionService>().IsSuppressed());
}

TEST_F(CoveringWindowsTest, OneCallClosesTheSpinnerForAllCallers) {
    auto& spinner = player.Get<Services::Popups::LoaderWithSpinnerPopupService>();
    const WindowId id = Services::Popups::LoaderWithSpinnerPopupService::RegistrationId;
    EXPECT_TRUE(spinner.CloseAsync().IsDone()) << "closing must end at once while no spinner is open";

    const auto one = spinner.ShowAsync();
    const auto other = spinner.ShowAsync();
    player.Wait(0.5);
    EXPECT_TRUE(one.IsDone() && other.IsDone() && player.IsOpen(id));
    const auto closed = spinner.CloseAsync();
    player.Wait(0.5);
    EXPECT_FALSE(player.IsOpen(id));

    const auto shown = spinner.ShowAsync();
    const auto closedAtOnce = spinner.CloseAsync();
    player.Wait(1);
    EXPECT_TRUE(closedAtOnce.IsDone());
    EXPECT_FALSE(player.IsOpen(id));
    EXPECT_THAT(player.Problems(), testing::IsEmpty());
}

TEST_F(CoveringWindowsTest, OpeningAnOpenNoInternetPopupOrClosingAClosedOneFails) {
    auto& popup = player.Get<Services::Popups::NoInternetPopupService>();
    const WindowId id = Services::Popups::NoInternetPopupService::RegistrationId;
    const auto messageOf = [](Engine::Task<> task) {
        return task.Status() == Engine::TaskStatus::Failed ? Engine::MessageOf(task.Error()) : "";
    };
    EXPECT_EQ(messageOf(popup.CloseAsync()), "Error close popup. `NoInternetPopup` is not shown");
    const auto shown = popup.ShowAsync({});
    player.Wait(0.5);
    EXPECT_TRUE(player.IsOpen(id));
    EXPECT_EQ(messageOf(popup.ShowAsync({})), "Error open popup`NoInternetPopup` is already shown");
    const auto closed = popup.CloseAsync();
    player.Wait(0.5);
    EXPECT_FALSE(player.IsOpen(id));
}

}
}
