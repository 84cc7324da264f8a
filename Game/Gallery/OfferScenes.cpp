#include "Game/Gallery/OfferScenes.h"

#include <stdexcept>

#include "Engine/Assets/BundleFile.h"
#include "Engine/Files/Files.h"
#include "Game/Gallery/WindowStage.h"
#include "Game/LiveOps/BirthdayOffer/BirthdayOfferLifecycleController.h"
#include "Game/Services/Configuration/Sections/GameplayRemoteConfigs.h"
#include "Game/Services/Windows/Payloads.h"
#include "Game/Services/Windows/WindowsNames.h"
#include "Modules/FeatureAssets/AssetAddress.h"

namespace Game::Gallery {

using Engine::DisposableAction;
using Velmora::FeatureAssets::AssetAddress;

namespace {

// What the build made of a folder in Assets/Backend/Bundles, as if it had been downloaded for that variant.
std::vector<DisposableAction> LendBundle(Engine::Application& application, const std::string& name,
                                         const AssetAddress& variant) {
    for (const auto& entry : std::filesystem::directory_iterator("build/default/server/quillbrook/v2")) {
        if (!entry.path().filename().string().starts_with(name + ".")) continue;
        const std::string bytes = Engine::Files::Read(entry.path()).value();
        std::string problem;
        auto bundle = Engine::Assets::BundleFile::Read(std::as_bytes(std::span(bytes)), problem).value();
        std::vector<DisposableAction> lent;
        lent.push_back(application.sprites.Lend(std::move(bundle.pictures)));
        for (const auto& [file, text] : bundle.texts) {
            const std::string field = std::filesystem::path(file).stem();
            lent.push_back(application.templates.Lend(variant.ToAsset(field).ToString(), text));
        }
        return lent;
    }
    throw std::runtime_error("there is no bundle " + name);
}

struct BirthdayOffer {
    explicit BirthdayOffer(Engine::Application& application)
        : skin(LendBundle(application, "birthday_cake", AssetAddress("BirthdayOfferSkin", "cake"))), stage(application) {
        const auto& edition =
            stage.Services().Get<Services::Configuration::GameplayRemoteConfigs>().birthdayOfferConfig.editions.at(0);
        const auto& pictures = edition.offerTypes.at(0).contents.at(0).assets;
        stage.Open(Services::Windows::GameWindowsNames::BirthdayOfferPopup,
                   Services::Windows::BirthdayOfferPopupPayload{.editionId = edition.id,
                                                                .headerTemplate = pictures.popupHeaderAssetKey,
                                                                .illustrationTemplate = pictures.popupIllustrationAssetKey});
        stage.Services().Get<LiveOps::BirthdayOffer::BirthdayOfferNotifier>().TimerStart.Fire(std::chrono::hours(22));
    }
    std::vector<DisposableAction> skin;
    WindowStage stage;
};

}

Scene BirthdayOfferScene() {
    return {"Gallery/BirthdayOffer", [](Engine::Application& application) -> std::shared_ptr<void> {
                application.templates.Create("Gallery/Stage", application.world.Root(), {{"look", "classic"}});
                return std::make_shared<BirthdayOffer>(application);
            }};
}

}
