#pragma once

#include "Engine/Application/Application.h"
#include "Engine/Application/Arguments.h"

namespace Engine {

// An application as it was asked for when the program was started: in a window, or without one to take pictures of it.
//
//     --size 1080x1920         the screen
//     --screenshot FILE        a picture of the moment --at SECONDS
//     --film FILE              everything from --from to --at, a picture --every so many seconds, --columns in a row
class Program {
public:
    explicit Program(const Arguments& arguments);

    bool OpensWindow() const { return m_opensWindow; }
    bool TakesPicture() const { return !m_screenshot.empty() || !m_film.empty(); }
    // Lets time pass and writes the picture.
    void TakePicture();
    // In a picture, time runs faster than files are read: whoever needs them waits here after each frame.
    std::function<void()> afterFrame = [] {};

private:
    Drawing::WindowSettings Window() const;
    void Film();

    const Arguments& m_arguments;
    std::filesystem::path m_screenshot;
    std::filesystem::path m_film;
    bool m_opensWindow;
    SystemClock m_clock;
    ErrorReporter m_errors;

public:
    Application application;
};

}
