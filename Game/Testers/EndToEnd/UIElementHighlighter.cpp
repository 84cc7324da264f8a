/*
 * Places a frame and a shrinking hand over an element, using one object that is created with the
 * highlighter and moved by each call of Show().
 */
#include "Game/Testers/EndToEnd/UIElementHighlighter.h"

#include "Engine/Frame/Frame.h"
#include "Engine/Interface/Canvas.h"
#include "Engine/Interface/Interface.h"
#include "Engine/Movement/Tweens.h"
#include "Engine/Objects/Templates.h"
#include "Engine/Objects/World.h"

namespace Game::Testers::EndToEnd {

using namespace Engine;

static constexpr float Seconds = 0.35f;
// Added to the whole size, which leaves 12 units on each side of the centred frame.
static constexpr Vector2 Margin{24, 24};
static constexpr float HandBegins = 1.6f;

UIElementHighlighter::UIElementHighlighter(Container& services)
    : ServiceUser(services), m_object(Get<Templates>().Create("Testers/EndToEndObject", Get<World>().Root())) {}

UIElementHighlighter::~UIElementHighlighter() {
    if (m_object) m_object->Destroy();
}

Task<> UIElementHighlighter::Show(Rect element, Vector2 finger) {
    Get<Interface>().LayOut();
    // Window pixels are divided by this to get canvas units. With a factor of 2, an element of 200
    // x 100 pixels gets a frame of 124 x 74 units.
    const float pixels = m_object->Get<Canvas>()->ScaleFactor();
    auto& frame = *m_object->Find("Frame")->Get<Area>();
    frame.offset = element.Center() / pixels;
    frame.size = element.Size() / pixels + Margin;
    Object& hand = *m_object->Find("Hand");
    hand.Get<Area>()->offset = finger / pixels;
    Get<Tweens>().Run(hand, HandBegins, 1, Seconds, [&hand](float scale) { hand.SetScale(scale); });
    // Waits as long as the tween runs, so the caller goes on when the hand has reached its normal
    // scale.
    co_await Get<Frame>().Seconds(Seconds);
}

}
