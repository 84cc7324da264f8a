#include <gtest/gtest.h>

#include "Modules/Windows/WindowStack.h"

namespace Velmora::Windows {
namespace {

// Converts letters to the types of windows: F is a full screen, P a popup, O an overlay and M a modal window. The
// oldest window comes first.
std::vector<WindowType> Types(std::string_view letters) {
    std::vector<WindowType> types;
    for (const char letter : letters) types.push_back(static_cast<WindowType>(std::string_view("FPOM").find(letter)));
    return types;
}

TEST(WindowStackTest, TheTypesOfWindowsDecideWhichOnesANewWindowHides) {
    const struct {
        const char* open;
        char opened;
        std::vector<size_t> hidden;
    } cases[] = {
        {"FP", 'P', {}},       {"P", 'P', {0}}, {"POP", 'P', {0, 2}}, {"FPF", 'F', {0, 1, 2}},
        {"FOPM", 'F', {0, 2}}, {"FP", 'O', {}}, {"FP", 'M', {}},      {"", 'F', {}},
    };
    for (const auto& [open, opened, hidden] : cases) {
        EXPECT_EQ(HiddenBy(Types({&opened, 1})[0], Types(open)), hidden) << open << " and then " << opened;
    }
}

TEST(WindowStackTest, TheTypesOfWindowsDecideWhichOnesAreActivatedWhenOneCloses) {
    const struct {
        const char* left;
        char closed;
        std::vector<size_t> shown;
    } cases[] = {
        {"FPP", 'F', {2, 0}}, {"F", 'P', {}},   {"FP", 'P', {1}}, {"PO", 'P', {0}}, {"FF", 'F', {1}},
        {"FPO", 'F', {1, 0}}, {"PP", 'F', {1}}, {"FP", 'O', {}},  {"", 'F', {}},
    };
    for (const auto& [left, closed, shown] : cases) {
        EXPECT_EQ(ShownAfter(Types({&closed, 1})[0], Types(left)), shown) << closed << " closes and leaves " << left;
    }
}

}
}
