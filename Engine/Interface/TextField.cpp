/*
 * Lets the player edit one line of text through window events. A tap subscribes to those events
 * and turns on text input. While editing, typed text passes through a filter into the UTF-8 text,
 * and Return, the back event or a touch outside the field ends the input. The label is rebuilt
 * from the text and the editing state, and listeners are told afterwards.
 */
#include "Engine/Interface/TextField.h"

#include "Engine/Drawing/Window.h"
#include "Engine/Interface/Interface.h"
#include "Engine/Interface/Label.h"

namespace Engine {

RECORD_MEMBERS(TextField, "TextField", placeholder, letters, most, label)

namespace {

// UTF-8 continuation bytes have the form 10xxxxxx, so counting the other bytes counts characters:
// in C3 A9 only C3 counts.
bool BeginsLetter(char byte) { return (static_cast<unsigned char>(byte) & 0xC0) != 0x80; }

}

void TextField::SetText(std::string text) {
    m_text.clear();
    AppendAccepted(text);
    Show();
}

void TextField::OnPointerClick(const Pointer&) {
    if (m_isEditing || !Interface::IsInteractable(Owner())) return;
    m_isEditing = m_isUntouched = true;
    m_listening = m_events.Subscribe([this](const Drawing::WindowEvent& event) { Take(event); });
    m_window.SetTextInput(true);
    Show();
}

void TextField::Take(const Drawing::WindowEvent& event) {
    if (const auto* typed = std::get_if<Drawing::TextEvent>(&event)) {
        // The exchange comes first so that the flag is cleared in fields for any text too; `End`
        // depends on it.
        if (std::exchange(m_isUntouched, false) && letters != Letters::Any) m_text.clear();
        AppendAccepted(typed->text);
        Show();
        changed.Fire(m_text);
    } else if (const auto* key = std::get_if<Drawing::KeyEvent>(&event); key && key->isDown) {
        if (key->key == "Backspace") DeleteLastCharacter();
        if (key->key == "Return") End(true);
    } else if (std::holds_alternative<Drawing::BackEvent>(event)) {
        End(false);
    } else if (const auto* touch = std::get_if<Drawing::TouchEvent>(&event);
               touch && touch->phase == Drawing::TouchEvent::Phase::Down &&
               !Owner().Get<Area>()->Contains(touch->position)) {
        End(false);
    }
}

// The decision made at a lead byte also holds for its continuation bytes, so a character is taken
// or dropped whole.
void TextField::AppendAccepted(const std::string& text) {
    auto count = std::ranges::count_if(m_text, BeginsLetter);
    bool isTaken = false;
    for (const char byte : text) {
        if (BeginsLetter(byte)) {
            const bool isDigit = byte >= '0' && byte <= '9';
            isTaken = static_cast<unsigned char>(byte) >= ' ' && (most <= 0 || count < most) &&
                      (letters == Letters::Any || isDigit || (letters == Letters::Number && byte == '-' && m_text.empty()));
            count += isTaken;
        }
        if (isTaken) m_text += byte;
    }
}

void TextField::DeleteLastCharacter() {
    m_isUntouched = false;
    // Beyond this check the loop needs no test for empty text: `AppendAccepted` drops continuation
    // bytes that have no lead byte, so the text begins with a lead byte.
    if (m_text.empty()) return;
    while (!BeginsLetter(m_text.back())) m_text.pop_back();
    m_text.pop_back();
    Show();
    changed.Fire(m_text);
}

void TextField::End(bool isConfirmed) {
    Leave();
    Show();
    if (isConfirmed || !m_isUntouched) ended.Fire(m_text);
}

void TextField::Leave() {
    // If the field isn't being edited, disabling it must not turn off the window's text input.
    if (!std::exchange(m_isEditing, false)) return;
    m_listening.End();
    m_window.SetTextInput(false);
}

void TextField::Show() {
    if (!label) return;
    const bool isEmpty = m_text.empty() && !m_isEditing;
    const bool isReplaced = m_isEditing && m_isUntouched && letters != Letters::Any;
    label->color.a = isEmpty || isReplaced ? 0.5f : 1;
    label->SetText(isEmpty ? placeholder : m_isEditing ? m_text + "|" : m_text);
}

}
