#pragma once

#include <algorithm>
#include <functional>
#include <string>
#include <typeinfo>
#include <vector>

#include "Engine/Objects/Templates.h"

namespace Engine {

// Copies of one template that are reused, such as the rows of a list or flying coins. Views that are no longer needed
// are hidden and shown again later. T is a component of the template's outermost object.
template <class T>
class ViewPool {
public:
    ViewPool(Templates& templates, std::string address) : m_templates(templates), m_address(std::move(address)) {}

    void CollectViews(Object& parent, bool isExact = false) {
        for (const auto& child : parent.Children()) {
            T* view = child->template Get<T>();
            const bool fits = view && (!isExact || typeid(*view) == typeid(T));
            if (fits && std::ranges::none_of(m_views, [&](const auto& known) { return known.Get() == view; })) {
                m_views.push_back(view);
            }
        }
    }

    // Reuses a hidden view that `fits` accepts, or creates a new one.
    T& PrepareView(Object& parent, const std::function<bool(const T&)>& fits = {}) {
        T& view = FindOrCreate(parent, fits);
        Object& object = view.Owner();
        object.SetParent(parent);
        object.SetPosition(Vector3());
        object.SetAsLastSibling();
        object.SetActive(true);
        return view;
    }

    void ResetView(T& view, Object* parent = nullptr) {
        view.Owner().SetActive(false);
        if (parent) view.Owner().SetParent(*parent);
    }
    void ResetAllViews(Object* parent = nullptr) {
        for (T* view : Shown()) ResetView(*view, parent);
    }

    // The views in use, in the order in which the pool has created or collected them.
    std::vector<T*> Shown() const {
        std::vector<T*> shown;
        for (const auto& view : m_views) {
            if (view && view->Owner().IsActiveSelf()) shown.push_back(view.Get());
        }
        return shown;
    }

private:
    T& FindOrCreate(Object& parent, const std::function<bool(const T&)>& fits) {
        std::erase_if(m_views, [](const Handle<T>& view) { return !view; });
        for (const auto& view : m_views) {
            if (!view->Owner().IsActiveSelf() && (!fits || fits(*view))) return *view;
        }
        T* view = m_templates.Create(m_address, parent).template Get<T>();
        if (!view) throw TemplateError(m_address + ".xml: the outermost object has no component of the pool's type");
        m_views.push_back(view);
        return *view;
    }

    Templates& m_templates;
    std::string m_address;
    std::vector<Handle<T>> m_views;
};

}
