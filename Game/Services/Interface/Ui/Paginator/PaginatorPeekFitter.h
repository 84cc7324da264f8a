#pragma once

#include "Engine/Interface/Layout.h"
#include "Engine/Objects/Reference.h"

namespace Game::Services::Ui {

// Sets the padding of a row of pages, so that every page can be scrolled to the centre. The neighbouring pages are partly
// visible.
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
