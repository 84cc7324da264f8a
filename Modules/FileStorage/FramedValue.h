#pragma once

#include <functional>
#include <optional>

#include "Modules/FileStorage/IFileStorage.h"

namespace Velmora::FileStorage {

struct FramedValue {
    LoadResult result{LoadStatus::NotFound, {}};
    bool isPending = false;
};

FramedValue Unframe(std::optional<std::string> bytes, uint32_t contentType);
void CheckPath(const std::string& path);

class PendingWrite : public IPendingWrite {
public:
    // `confirm` returns false if the value no longer exists.
    PendingWrite(std::string path, std::function<bool()> confirm, std::function<void()> discard)
        : m_path(std::move(path)), m_confirm(std::move(confirm)), m_discard(std::move(discard)) {}

    void Confirm() override;
    void Discard() override;

private:
    enum class State : uint8_t { Pending, Confirmed, Discarded };

    std::string m_path;
    std::function<bool()> m_confirm;
    std::function<void()> m_discard;
    State m_state = State::Pending;
};

}
