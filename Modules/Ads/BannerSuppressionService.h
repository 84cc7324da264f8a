/*
 * Keeps the reasons to suppress the banner and signals when the first one appears and when the
 * last one goes.
 */
#pragma once

#include <list>
#include <string>

#include "Engine/Events/DisposableAction.h"
#include "Engine/Events/Signal.h"

namespace Velmora::Ads {

class BannerSuppressionService {
public:
    Engine::Signal<> SuppressionChanged;

    bool IsSuppressed() const { return !m_reasons.empty(); }

    // The reason lasts until the returned object is destroyed.
    Engine::DisposableAction SuppressBanner(std::string reason) {
        // The list keeps this iterator valid while other reasons come and go. Equal texts are
        // separate entries, so each needs its own release.
        const auto place = m_reasons.insert(m_reasons.end(), std::move(reason));
        if (m_reasons.size() == 1) SuppressionChanged.Fire();
        // The service must outlive the returned object, which calls back into it.
        return Engine::DisposableAction([this, place] {
            m_reasons.erase(place);
            if (m_reasons.empty()) SuppressionChanged.Fire();
        });
    }

private:
    std::list<std::string> m_reasons;
};

}
