#pragma once

#include <algorithm>
#include <functional>
#include <string>
#include <typeinfo>
#include <vector>

#include "Engine/Objects/Templates.h"

namespace Engine {

// Copies of one template that come and go, such as the rows of a list or the coins that fly: what is put away is used again.
// T is a component of the template's outermost object.
template <class T>
class ViewPool {
public:
    ViewPool(Templates& templates, std::string address) : m_templates(templates), m_address(std::move(address)) {}

    // Takes over those that stand below `parent` already, with `isExact` only those that are a T and nothing derived from it.
    void CollectViews(Object& parent, bool isExact = false) {
        for (const auto& child : parent.Children()) {
            T* view = child->template Get<T>();
            const bool fits = view && (!isExact || typeid(*view) == typeid(T));
            if (fits && std::ranges::none_of(m_views, [&](const auto& known) { return known.Get() == view; })) {
                m_views.push_back(view);
            }
        }
    }

    // One more, at the place of `parent` and as the last of its children. One that was put away is used if it fits.
    T& PrepareView(Object& parent, const std::function<bool(const T&)>& fits = {}) {
        T& view = FindOrCreate(parent, fits);
        Object& object = view.Owner();
        object.SetParent(parent);
        object.SetPosition(Vector3());
        object.SetAsLastSibling();
        object.SetActive(true);
        return view;
    }

    // Puts one away, below `parent` if that is given.
    void ResetView(T& view, Object* parent = nullptr) {
        view.Owner().SetActive(false);
        if (parent) view.Owner().SetParent(*parent);
    }
    void ResetAllViews(Object* parent = nullptr) {
        for (T* view : Shown()) ResetView(*view, parent);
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
    T& FindOrCreate(Object& parent, const std::function<bool(const T&)>& fits) {
        std::erase_if(m_views, [](const Handle<T>& view) { return !view; });
        for (const auto& view : m_views) {
            if (!view->Owner().IsActiveSelf() && (!fits || fits(*view))) return *view;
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
