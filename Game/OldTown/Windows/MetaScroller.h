#pragma once

#include <variant>

#include "Engine/Interface/RecyclingList.h"
#include "Game/Services/Interface/Windows/Window.h"

namespace Game::OldTown {

// The list in a window of the old town. `TData` is a std::variant with one type for each kind of cell.
template <class TData>
class MetaScroller : Engine::RecyclingList::Items {
public:
    explicit MetaScroller(Engine::Templates& templates) : m_templates(templates) {}
    ~MetaScroller() override { Release(); }

    void Release() {
        if (m_list) m_list->Clear();
        m_list = {};
    }

protected:
    struct Kind {
        std::string cellTemplate;
        float height = 0;
    };

    // `kinds` contains one entry for each type of the variant, in the same order.
    void Initialize(Engine::RecyclingList& list, std::vector<Kind> kinds) {
        m_kinds = std::move(kinds);
        m_list = list;
        list.Show(*this);
    }

    Engine::RecyclingList& List() const { return *m_list; }
    const std::vector<TData>& Data() const { return m_data; }
    void Show(std::vector<TData> data) {
        m_data = std::move(data);
        List().Reload();
    }

    // The cell that shows the entry at `index`. Null if the entry has no cell now, or a cell of another type. Only
    // entries in and near the visible part of the list have cells.
    template <class TCell>
    TCell* CellOf(size_t index) const {
        Object* cell = m_list->Find(index);
        return cell ? cell->Get<TCell>() : nullptr;
    }
    template <class TCell>
    std::vector<TCell*> Cells() const {
        std::vector<TCell*> cells;
        for (size_t i = 0; i < m_data.size(); ++i) {
            if (auto* cell = CellOf<TCell>(i)) cells.push_back(cell);
        }
        return cells;
    }

    float HeightOf(size_t index) const { return m_kinds[m_data[index].index()].height; }

    // Called for each new cell, to subscribe to its signals.
    virtual void OnMade(BaseView& cell) = 0;

    size_t Count() const override { return m_data.size(); }
    float SizeOf(size_t index) const override { return HeightOf(index); }
    size_t KindOf(size_t index) const override { return m_data[index].index(); }

private:
    Object& Make(Object& parent, size_t kind) override {
        Object& cell = m_templates.Create(m_kinds[kind].cellTemplate, parent);
        auto& view = *cell.Get<BaseView>();
        view.FindControls({&m_templates, "classic"});
        OnMade(view);
        return cell;
    }

    Engine::Templates& m_templates;
    Engine::Handle<Engine::RecyclingList> m_list;
    std::vector<Kind> m_kinds;
    std::vector<TData> m_data;
};

}
