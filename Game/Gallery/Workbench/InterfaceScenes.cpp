#include "Game/Gallery/Workbench/InterfaceScenes.h"

#include <cmath>

#include "Engine/Interface/Button.h"
#include "Engine/Interface/Image.h"
#include "Engine/Interface/Label.h"
#include "Engine/Interface/RecyclingList.h"
#include "Engine/Movement/Flight.h"
#include "Engine/Movement/Properties.h"
#include "Engine/Objects/ViewPool.h"

namespace Game::Gallery::inline Workbench {

using namespace Engine;

namespace {

using Subscriptions = std::vector<Subscription>;

// Writes 2450 as "2 450".
std::string Grouped(int value) {
    std::string text = std::to_string(value);
    for (auto at = std::ssize(text) - 3; at > 0; at -= 3) text.insert(static_cast<size_t>(at), " ");
    return text;
}

}

Scene ControlsScene() {
    return {
        "Gallery/Controls", [](Application& application) -> std::shared_ptr<void> {
            auto& screen = application.templates.Create("Gallery/Controls", application.world.Root());
            auto& answer = *screen.Find("Panel/Rows/Answer")->Get<Label>();
            auto kept = std::make_shared<Subscriptions>();
            screen.ForEach<Button>([&](Button& button) {
                kept->push_back(button.clicked.Subscribe([&] { answer.SetText(button.Owner().Name() + " was pressed"); }));
            });
            screen.ForEach<Toggle>([&](Toggle& toggle) {
                kept->push_back(toggle.changed.Subscribe(
                    [&](bool isOn) { answer.SetText(toggle.Owner().Parent()->Name() + (isOn ? " on" : " off")); }));
            });
            screen.ForEach<Slider>([&](Slider& slider) {
                kept->push_back(slider.changed.Subscribe(
                    [&](float value) { answer.SetText("Volume " + std::to_string(std::lround(value * 100)) + " %"); }));
            });
            return kept;
        }};
}

Scene LongListScene() {
    return {
        "Gallery/Rivals", [](Application& application) -> std::shared_ptr<void> {
            static constexpr const char* Faces[] = {"fox", "panda", "koala", "lion", "tiger", "rabbit", "frog", "owl"};
            auto& screen = application.templates.Create("Gallery/Rivals", application.world.Root());
            auto greeted = std::make_shared<Subscriptions>();
            const auto make = [&application, greeted = greeted.get()](Object& parent) -> Object& {
                auto& row = application.templates.Create("Gallery/ListRow", parent);
                auto& name = *row.Find("Name")->Get<Label>();
                greeted->push_back(row.Find("Greet")->Get<Button>()->clicked.Subscribe([&name] { name.SetText("Hello!"); }));
                return row;
            };
            const auto fill = [](Object& row, size_t index) {
                const std::string face = Faces[index * 5 % std::size(Faces)];
                row.Find("Face")->Get<Image>()->SetSprite("avatar-" + face);
                row.Find("Name")->Get<Label>()->SetText(std::to_string(index + 1) + ". " + face);
            };
            screen.GetInChildren<RecyclingList>()->Show(1000, make, fill);
            return greeted;
        }};
}

Scene TextStylesScene() {
    return {"Gallery/TextStyles",
            [](Application& application) -> std::shared_ptr<void> {
                auto& screen = application.templates.Create("Gallery/TextStyles", application.world.Root());
                for (const auto& name : application.textStyles.Names()) {
                    const auto& style = application.textStyles.Find(name);
                    // Text styles of the board are measured in world units, not in pixels.
                    const float size = style.size < 5 ? style.size * 72 : style.size;
                    auto& box = application.templates.Create("Gallery/TextBox", *screen.Find("Page/Content"),
                                                             {{"text", "Winterreifen\u00ADprofil"},
                                                              {"about", name},
                                                              {"style", name},
                                                              {"fontSize", std::to_string(size)}});
                    const bool isDark = style.color.r + style.color.g + style.color.b < 1.7f;
                    if (isDark) box.Find("Box")->Get<Image>()->color = Color::Hex(0xFFF6E4);
                }
                return nullptr;
            },
            "A long word in every text style"};
}

Scene WinScene() {
    return {"Gallery/Win", [](Application& application) -> std::shared_ptr<void> {
                struct Win {
                    explicit Win(Application& application) : coins(application.templates, "Gallery/Coin") {}
                    ViewPool<Area> coins;
                    int owned = 2450;
                    Subscriptions pressed;
                };
                auto win = std::make_shared<Win>(application);
                auto& screen = application.templates.Create("Gallery/Win", application.world.Root());
                const auto reward = [&application, &screen, &self = *win] {
                    constexpr int Coins = 12;
                    constexpr int Reward = 120;
                    Object& counter = *screen.Find("Safe/TopBar/Coins");
                    Object& icon = *counter.Find("Icon");
                    for (int i = 0; i < Coins; ++i) {
                        auto& coin = self.coins.PrepareView(screen);
                        const Vector2 from = screen.Find("Prizes")->Children()[0]->WorldPosition();
                        coin.Owner().SetWorldPosition(from);
                        Fly(application.tweens, coin.Owner(), from, icon.WorldPosition(), 0.6f,
                            static_cast<float>(i % 4) * 90)
                            .Delayed(static_cast<float>(i) * 0.05f)
                            .OnComplete([&] {
                                self.coins.ResetView(coin);
                                application.tweens.Complete(icon);
                                application.tweens.Punch(ScaleOf(icon), {0.2f, 0.2f, 0}, 0.25f, 5, 0.5f);
                            });
                    }
                    auto& number = *counter.Get<Label>();
                    const auto show = [&number](int coins) { number.SetText(Grouped(coins)); };
                    application.tweens.Run(counter, self.owned, self.owned + Reward, 0.8f, show).Delayed(0.6f);
                    self.owned += Reward;
                };
                screen.ForEach<Button>([&](Button& button) { win->pressed.push_back(button.clicked.Subscribe(reward)); });
                return win;
            }};
}

}
