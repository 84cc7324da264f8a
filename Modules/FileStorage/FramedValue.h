#pragma once

#include <functional>
#include <optional>

#include "Modules/FileStorage/IFileStorage.h"

// Functions and types that all implementations of IFileStorage share.
namespace Velmora::FileStorage {

struct FramedValue {
    LoadResult result{LoadStatus::NotFound, {}};
    bool isPending = false;
};

// Checks the FileHeader at the beginning of `bytes` and removes it. `bytes` is nullopt if no value is stored.
FramedValue Unframe(std::optional<std::string> bytes, uint32_t contentType);

void CheckPath(const std::string& path);

// A pending write that can be confirmed only once. `confirm` returns false if the value no longer exists.
class PendingWrite : public IPendingWrite {
public:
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
