#include "Game/Gallery/Workbench/MovementScenes.h"

#include "Engine/Interface/Button.h"
#include "Engine/Interface/Label.h"
#include "Engine/Interface/Layout.h"
#include "Engine/Movement/Clips/Animator.h"
#include "Engine/Movement/Properties.h"

namespace Game::Gallery::inline Workbench {

using namespace Engine;

Scene EaseScene() {
    return {"Movement/Eases",
            [](Application& application) -> std::shared_ptr<void> {
                auto& content = *application.templates.Create("Gallery/Stage", application.world.Root()).Find("Content");
                int place = 0;
                for (const EnumName& name : NamesOf(static_cast<Ease*>(nullptr))) {
                    auto& line = application.templates.Create("Gallery/Ease", content);
                    line.Get<Area>()->offset = {place % 2 == 0 ? -255.0f : 255.0f,
                                                780 - static_cast<float>(place / 2) * 104};
                    ++place;
                    line.Find("Name")->Get<Label>()->SetText(std::string(name.name));

                    const auto coin = MemberOf(*line.Find("Coin")->Get<Area>(), &Area::offset);
                    Tweens& tweens = application.tweens;
                    tweens.NewSequence(line)
                        .Append(tweens.To(coin, {220, 0}, 1).Eased(static_cast<Ease>(name.value)))
                        .Wait(0.6f)
                        .Looped(Forever);
                }
                return nullptr;
            },
            "A moving coin for each easing function, to compare them"};
}

Scene PopupScene() {
    return {"Movement/Popup",
            [](Application& application) -> std::shared_ptr<void> {
                auto& popup = *application.templates.Create("Gallery/OutOfMoves", application.world.Root()).Find("Popup");
                auto& animator = *popup.Get<Animator>();
                const auto reopen = [&application, &animator] {
                    animator.Play("hide");
                    application.tweens.Call(animator, 1, [&animator] { animator.Play("show"); });
                };
                auto pressed = std::make_shared<std::vector<Subscription>>();
                popup.ForEach<Button>([&](Button& button) { pressed->push_back(button.clicked.Subscribe(reopen)); });
                return pressed;
            },
            "A popup that closes when a button is pressed, and opens again"};
}

}
