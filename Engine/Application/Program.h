#pragma once

#include "Engine/Application/Application.h"
#include "Engine/Application/Arguments.h"

namespace Engine {

// An application set up by command-line options. It runs in a window, or without one to take pictures:
//
//     --size 1080x1920         size of the screen in pixels
//     --screenshot FILE        writes a picture of the screen after --at SECONDS
//     --film FILE              writes one image with many pictures of the screen
//     --from, --at SECONDS     times of the first and the last picture of a film
//     --every SECONDS          time between two pictures of a film
//     --columns NUMBER         pictures in each row of a film
class Program {
public:
    explicit Program(const Arguments& arguments);

    bool OpensWindow() const { return m_opensWindow; }
    bool TakesPicture() const { return !m_screenshot.empty() || !m_film.empty(); }
    void TakePicture();
    // Called after each frame while a picture or film is taken. These frames run faster than real time, so the function
    // should wait for files that load in the background.
    std::function<void()> afterFrame = [] {};

    static void PrintError(const std::exception_ptr& error);
    // Receives errors that no caller can handle.
    std::function<void(const std::exception_ptr&)> onError = PrintError;

private:
    Drawing::WindowSettings Window() const;
    void RecordFilm();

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
