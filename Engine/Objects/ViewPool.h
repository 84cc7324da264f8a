#pragma once

#include <string>
#include <vector>

#include "Engine/Objects/Templates.h"

namespace Engine {

// Copies of one template that come and go, such as the rows of a list or the coins that fly: what is put away is used again.
// T is a component of the template's outermost object.
template <class T>
class ViewPool {
public:
    ViewPool(Templates& templates, std::string address) : m_templates(templates), m_address(std::move(address)) {}

    // One more, at the place of `parent` and as the last of its children.
    T& Show(Object& parent) {
        T& view = FindOrCreate(parent);
        Object& object = view.Owner();
        object.SetParent(parent);
        object.SetPosition(Vector3());
        object.SetAsLastSibling();
        object.SetActive(true);
        return view;
    }

    void PutAway(T& view) { view.Owner().SetActive(false); }
    void PutAllAway() {
        for (T* view : Shown()) PutAway(*view);
    }

    // In the order in which they were made.
    std::vector<T*> Shown() const {
        std::vector<T*> shown;
        for (const auto& view : m_views) {
            if (view && view->Owner().IsActiveSelf()) shown.push_back(view.Get());
        }
        return shown;
    }

private:
    T& FindOrCreate(Object& parent) {
        std::erase_if(m_views, [](const Handle<T>& view) { return !view; });
        for (const auto& view : m_views) {
            if (!view->Owner().IsActiveSelf()) return *view;
        }
        T* view = m_templates.Create(m_address, parent).template Get<T>();
        if (!view) throw TemplateError(m_address + ".xml: the outermost object is not what is to be shown");
        m_views.push_back(view);
        return *view;
    }

    Templates& m_templates;
    std::string m_address;
    std::vector<Handle<T>> m_views;
};

}
