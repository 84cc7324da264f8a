#include "Game/OldTown/Windows/MetaWindowsInstaller.h"

#include "Engine/Application/Application.h"
#include "Game/OldTown/Gallery/MetaGalleryWindow.h"
#include "Game/OldTown/Quests/MetaQuestsPopup.h"
#include "Modules/Windows/WindowsBuilder.h"

namespace Game::OldTown {

void InstallMetaWindows(Engine::Container& container) {
    Velmora::Windows::WindowsBuilder windows(container);
    windows.RegisterPresenter<MetaQuestsPopupPresenter, MetaQuestsPopupView>()
        .As(GameWindowsNames::MetaQuestsPopup)
        .WithReference("OldTown/MetaQuestsPopup");
    windows.RegisterPresenter<MetaGalleryPopupPresenter, MetaGalleryWindowView>()
        .As(GameWindowsNames::MetaGalleryWindow)
        .WithReference("OldTown/MetaGalleryWindow");
}

void AddMetaWindowsTypes(Engine::Application& application) {
    auto& types = application.types;
    types.Add<MetaQuestsScrollerConfig>("MetaQuestsScrollerConfig");
    types.Add<HeaderQuestsCellView>("HeaderQuestsCell");
    types.Add<SeparatorQuestsCellView>("SeparatorQuestsCell");
    types.Add<RowQuestsCellView>("RowQuestsCell");
    types.Add<QuestsCostAnimatedObjectView>("QuestsCostAnimatedObject");

    types.Add<MetaGalleryScrollerConfig>("MetaGalleryScrollerConfig");
    types.Add<SceneRowGalleryCellView>("SceneRowGalleryCell");
    types.Add<RewardRowGalleryCellView>("RewardRowGalleryCell");
    types.Add<RewardItemView>("MetaRewardItem");
    types.Add<GalleryRewardAnimatedObjectView>("GalleryRewardAnimatedObject");
    types.Add<StandsAtFoot>("StandsAtFoot");
    types.Add<MetaTrackScrollPositionComponent>("MetaTrackScrollPosition");
    types.Add<MetaSliderComponent>("MetaSlider",
                                   [&tweens = application.tweens] { return std::make_unique<MetaSliderComponent>(tweens); });
}

}
