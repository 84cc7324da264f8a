/*
 * Builds the camera's matrix, which puts the position of its object at the centre of the window.
 */
#include "Engine/Scene/Camera.h"

namespace Engine {

RECORD_MEMBERS(Camera, "Camera", size, background)

Matrix3x2 Camera::View() const {
    // With size 5 and a screen height of 1920, a unit is 1920 / 10 = 192 pixels.
    const float pixelsPerUnit = size > 0 ? m_screen.y / (2 * size) : 1;
    return Matrix3x2::Move(m_screen / 2) * Matrix3x2::Scale(pixelsPerUnit) * Matrix3x2::Move(-Owner().WorldPosition());
}

}
