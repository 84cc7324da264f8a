#include "Game/Town/MetaGates.h"

namespace Game::Town {

void MetaServiceEnable::Initialize() {
    m_availability.Set(MetaAvailabilityState::Available);
    try {
        m_service.Initialize();
    } catch (...) {
        m_availability.Set(MetaAvailabilityState::InitializationFailed);
        throw;
    }
}

}
