#pragma once

#include <optional>
#include <stdexcept>

#include "Engine/Composition/TypeKey.h"
#include "Engine/Objects/ViewPool.h"
#include "Engine/Objects/World.h"
#include "Game/Services/Interface/Ui/Sorting.h"

namespace Game::OldTown {

// A pool of views that are made from one template. The pool's destructor also destroys views that were not returned.
template <class T>
class PooledViewsFactory {
public:
    PooledViewsFactory() = default;
    PooledViewsFactory(const PooledViewsFactory&) = delete;
    virtual ~PooledViewsFactory() { Dispose(); }

    // Views in use are children of `parent`.
    void Initialize(Engine::Templates& templates, std::string address, Engine::Object& parent) {
        m_views.emplace(templates, std::move(address));
        m_parent = parent;
        m_waiting = parent.World().Root().AddChild("Pool_" + std::string(Engine::KeyOf<T>()->name));
    }
    // Sets the parent of the views that are taken from now on.
    void SetParent(Engine::Object& parent) { m_parent = parent; }

    T& Get() {
        ThrowIfDisposed();
        return *m_lent.emplace_back(m_views->PrepareView(*m_parent));
    }

    void Return(const Engine::Handle<T>& view) {
        ThrowIfDisposed();
        if (!view) return;
        if (std::erase_if(m_lent, [&](const auto& lent) { return lent.Get() == view.Get(); }) == 0)
            throw std::invalid_argument("The given item does not belong to the pool.");
        m_views->ResetView(*view, m_waiting.Get());
    }

    virtual void Dispose() {
        m_views.reset();
        for (const auto& view : std::exchange(m_lent, {})) {
            if (view) view->Owner().Destroy();
        }
        if (m_waiting) m_waiting->Destroy();
    }

private:
    void ThrowIfDisposed() const {
        if (!m_views) throw std::logic_error("the pool of " + std::string(Engine::KeyOf<T>()->name) + " was disposed");
    }

    std::optional<Engine::ViewPool<T>> m_views;
    std::vector<Engine::Handle<T>> m_lent;
    Engine::Handle<Engine::Object> m_parent;
    Engine::Handle<Engine::Object> m_waiting;
};

// A pool for flying views. They are on a canvas of their own, so that `sorting` can put them in front of the windows.
template <class T>
class UiPooledViewsFactory : public PooledViewsFactory<T> {
public:
    ~UiPooledViewsFactory() override { Dispose(); }

    void Initialize(Engine::Templates& templates, std::string address, Engine::Object& parent,
                    Services::Ui::SortingLayerAndOrder sorting) {
        m_canvas = templates.Create("OldTown/CanvasOverride", parent);
        m_canvas->SetName("CanvasOverride_" + std::string(Engine::KeyOf<T>()->name));
        Services::Ui::ApplySorting(*m_canvas->template Get<Engine::Canvas>(), sorting);
        PooledViewsFactory<T>::Initialize(templates, std::move(address), *m_canvas);
    }

    void Dispose() override {
        PooledViewsFactory<T>::Dispose();
        if (m_canvas) m_canvas->Destroy();
    }

private:
    Engine::Handle<Engine::Object> m_canvas;
};

}
