#include "Game/Gallery/ContentsPage.h"

#include "Engine/Interface/Button.h"
#include "Engine/Interface/Label.h"
#include "Engine/Interface/RecyclingList.h"

namespace Game::Gallery {

using namespace Engine;

ContentsPage::ContentsPage(Application& application, Gallery& gallery, Object& page)
    : m_application(application), m_gallery(gallery), m_page(page) {
    Search("");
}

void ContentsPage::Open() {
    m_gallery.Close();
    m_page.SetActive(true);
    m_application.window.SetTextInput(true);
    Search("");
}

void ContentsPage::Leave() {
    Close();
    m_gallery.Restart();
}

void ContentsPage::Close() {
    m_page.SetActive(false);
    m_application.window.SetTextInput(false);
}

void ContentsPage::Type(const std::string& letters) { Search(m_search + letters); }

void ContentsPage::DeleteLastCharacter() {
    std::string text = m_search;
    const auto isPartOfLetter = [](char byte) { return (static_cast<unsigned char>(byte) & 0xC0) == 0x80; };
    while (!text.empty() && isPartOfLetter(text.back())) text.pop_back();
    if (!text.empty()) text.pop_back();
    Search(std::move(text));
}

void ContentsPage::OpenFirst() {
    if (!m_found.empty()) OpenScene(m_found.front()->name);
}

void ContentsPage::OpenScene(const std::string& name) {
    Close();
    // Gallery::Open frees destroyed objects immediately, so it must not run inside a button's callback.
    m_application.frame.Post([this, name] { m_gallery.Open(name); });
}

void ContentsPage::Search(std::string text) {
    m_search = std::move(text);
    m_found = m_gallery.Find(m_search);
    m_page.Find("Panel/Search")->Get<Label>()->SetText(m_search.empty() ? "Type to search" : m_search);

    auto& list = *m_page.GetInChildren<RecyclingList>();
    m_presses.clear();
    list.Show(
        m_found.size(), [this](Object& parent) -> Object& { return MakeRow(parent); },
        [this](Object& row, size_t index) {
            row.Find("Name")->Get<Label>()->SetText(m_found[index]->name);
            row.Find("About")->Get<Label>()->SetText(m_found[index]->about);
        });
    list.view->SetPosition(0);
}

Object& ContentsPage::MakeRow(Object& parent) {
    auto& row = m_application.templates.Create("Gallery/ContentsRow", parent);
    auto& name = *row.Find("Name")->Get<Label>();
    m_presses.push_back(row.Get<Button>()->clicked.Subscribe([this, &name] { OpenScene(std::string(name.text)); }));
    return row;
}

}
