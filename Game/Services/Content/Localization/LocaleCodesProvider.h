#pragma once

#include "Engine/Composition/ServiceUser.h"
#include "Game/Services/Content/Localization/IChangeLocaleService.h"
#include "Game/Services/Content/Localization/LocalizationManager.h"
#include "Game/Services/Foundation/Saves/Records/Progress.h"
#include "Game/Services/Foundation/Saves/UserDataService.h"
#include "Game/Services/Foundation/Texts/IgnoringCase.h"

namespace Game::Services::Localization {

class LocaleCodesProvider : public ILocaleCodesProvider, Engine::ServiceUser {
public:
    using ServiceUser::ServiceUser;

    std::string SelectedLocaleCode() const override { return m_localization.SelectedLocaleCode(); }
    std::vector<std::string> GetAvailableCodesForChange() const override {
        std::vector<std::string> codes;
        for (const auto& [code, levelsCount] : m_localization.AvailableLocaleCodes()) {
            if (levelsCount <= m_user.Data<Saves::UserProgressData>().currentLevel) continue;
            const bool isSelected = Texts::EqualIgnoringCase(code, SelectedLocaleCode());
            codes.insert(isSelected ? codes.begin() : codes.end(), code);
        }
        return codes;
    }

private:
    const LocalizationManager& m_localization = Get();
    Saves::UserDataService& m_user = Get();
};

}
