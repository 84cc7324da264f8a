#include "Game/Gallery/GalleryWindow.h"

#include <algorithm>

#include "Game/Gallery/Workbench/AreaFrames.h"

namespace Game::Gallery {

using namespace Engine;

namespace {

constexpr double StepTime = 1.0 / 60;
constexpr double LongestFrame = 0.1;
constexpr double SlowPace = 0.15;
constexpr int FramesBetweenLooks = 30;

}

struct GalleryWindow::Key {
    const char* key;
    const char* what;
    void (*press)(GalleryWindow&);
};

const GalleryWindow::Key GalleryWindow::AllKeys[] = {
    {"Right", "next scene", [](GalleryWindow& self) { self.m_gallery.OpenNext(1); }},
    {"Left", "previous scene", [](GalleryWindow& self) { self.m_gallery.OpenNext(-1); }},
    {"Tab", "list of all scenes; type to search", [](GalleryWindow& self) { self.ShowContents(); }},
    {"R", "restart the scene", [](GalleryWindow& self) { self.m_gallery.Restart(); }},
    {"Space", "pause or continue", [](GalleryWindow& self) { self.m_isPaused = !self.m_isPaused; }},
    {".", "pause and advance one frame", [](GalleryWindow& self) { self.m_isPaused = self.m_takesStep = true; }},
    {"S", "slow motion on or off", [](GalleryWindow& self) { self.m_pace = self.m_pace == 1 ? SlowPace : 1; }},
    {"A", "show or hide the frames and names of all areas",
     [](GalleryWindow& self) {
         auto& frames = *self.m_frame.Find("Frames");
         frames.SetActive(!frames.IsActiveSelf());
     }},
    {"P", "save a screenshot", [](GalleryWindow& self) { self.TakePicture(); }},
    {"1", "screen of a phone, 1080 x 1920", [](GalleryWindow& self) { self.SetShape({1080, 1920, {}}); }},
    {"2", "screen of a long phone with a notch, 1080 x 2400",
     [](GalleryWindow& self) { self.SetShape({1080, 2400, {0, 50, 0, 100}}); }},
    {"3", "screen of a tablet, 1536 x 2048", [](GalleryWindow& self) { self.SetShape({1536, 2048, {}}); }},
    {"4", "screen of a small phone, 720 x 1280", [](GalleryWindow& self) { self.SetShape({720, 1280, {}}); }},
};

std::string GalleryWindow::Keys() {
    std::string text;
    for (const auto& [key, what, press] : AllKeys)
        text += "  " + std::string(key) + std::string(8 - std::strlen(key), ' ') + what + "\n";
    return text;
}

GalleryWindow::GalleryWindow(Application& application, Gallery& gallery, std::filesystem::path pictures)
    : m_application(application), m_gallery(gallery), m_pictures(std::move(pictures)),
      m_frame(application.templates.Create("Gallery/Frame", application.world.Root())),
      m_contents(application, gallery, *m_frame.Find("Contents")),
      m_events(application.windowEvent.Subscribe([this](const Drawing::WindowEvent& event) { Take(event); })),
      m_opened(gallery.opened.Subscribe([this] { ShowTitle(); })),
      m_shape{application.window.Width(), application.window.Height(), {}} {
    gallery.Keep(m_frame);
    m_frame.Find("Frames")->Add<AreaFrames>(application);
    ShowTitle();
}

void GalleryWindow::ShowContents() {
    m_contents.Open();
    m_isPaused = false;
    ShowTitle();
}

void GalleryWindow::Run() {
    const Clock& clock = m_application.frame.Clock();
    double last = clock.Seconds();
    while (!m_application.HasQuit()) {
        const double now = clock.Seconds();
        const double passed = std::min(now - std::exchange(last, now), LongestFrame);
        const double step = std::exchange(m_takesStep, false) ? StepTime : 0;
        m_application.RunFrame(m_isPaused ? step : passed * m_pace);
        if (m_application.frame.Count() % FramesBetweenLooks == 0 && !m_contents.IsOpen()) {
            m_application.frame.Errors().Guard([this] { m_gallery.Refresh(); });
        }
    }
}

void GalleryWindow::Take(const Drawing::WindowEvent& event) {
    if (const auto* key = std::get_if<Drawing::KeyEvent>(&event); key && key->isDown) Press(key->key);
    if (const auto* text = std::get_if<Drawing::TextEvent>(&event); text && m_contents.IsOpen()) m_contents.Type(text->text);
    if (std::holds_alternative<Drawing::BackEvent>(event)) Press("Tab");
    if (std::holds_alternative<Drawing::ResizeEvent>(event)) KeepSafeArea();
}

void GalleryWindow::Press(const std::string& key) {
    if (m_contents.IsOpen()) {
        if (key == "Backspace") m_contents.DeleteLastCharacter();
        if (key == "Return") m_contents.OpenFirst();
        if (key == "Tab") m_contents.Leave();
        return;
    }
    const auto found = std::ranges::find(AllKeys, key, &Key::key);
    if (found == std::end(AllKeys)) return;
    found->press(*this);
    if (key != "P") ShowTitle();
}

void GalleryWindow::SetShape(const Shape& shape) {
    m_shape = shape;
    m_application.window.Resize(shape.width, shape.height);
    KeepSafeArea();
}

// The window may be smaller than the screen that it shows, so the insets are scaled with it.
void GalleryWindow::KeepSafeArea() {
    const float scale = static_cast<float>(m_application.window.Width()) / static_cast<float>(m_shape.width);
    const Insets& safe = m_shape.safeArea;
    m_application.window.SetSafeArea({safe.left * scale, safe.bottom * scale, safe.right * scale, safe.top * scale});
}

void GalleryWindow::TakePicture() {
    std::string name = m_gallery.CurrentScene().name;
    std::ranges::replace(name, '/', ' ');
    const auto file = m_pictures / (name + ".png");
    m_application.DrawToImage().WritePng(file);
    ShowTitle("saved as " + file.string());
}

void GalleryWindow::ShowTitle(const std::string& news) {
    std::string title = m_contents.IsOpen() ? "Gallery" : m_gallery.CurrentScene().name;
    title += "   " + std::to_string(m_shape.width) + " x " + std::to_string(m_shape.height);
    if (m_isPaused) title += "   paused";
    if (m_pace != 1) title += "   slow";
    if (!news.empty()) title += "   " + news;
    m_application.window.SetTitle(title);
}

}
