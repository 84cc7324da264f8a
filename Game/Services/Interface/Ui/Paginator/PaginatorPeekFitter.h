#pragma once

#include "Engine/Interface/Layout.h"
#include "Engine/Objects/Reference.h"

namespace Game::Services::Ui {

// Leaves so much room before the first page of a row and behind the last one that each can stand in the middle, with its
// neighbours peeking in at the sides.
class PaginatorPeekFitter : public Engine::AreaPart, public Engine::IResized {
public:
    Engine::Reference<Engine::RowLayout> contentLayout;
    float pageWidth = 0;
    RECORD(PaginatorPeekFitter);

    void Apply();
    void OnResized() override { Apply(); }

protected:
    void OnAwake() override { Apply(); }
};

}
