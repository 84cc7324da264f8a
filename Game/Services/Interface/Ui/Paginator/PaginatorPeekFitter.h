#pragma once

#include "Engine/Interface/Layout.h"
#include "Engine/Objects/Reference.h"

namespace Game::Services::Ui {

// Adds space before the first and after the last page of a row, so that these pages can be scrolled to the centre, too.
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
