#pragma once

namespace Game::Services::Ads {

class IAdsService {
public:
    virtual ~IAdsService() = default;
    virtual void HideBanner() = 0;
};

}
