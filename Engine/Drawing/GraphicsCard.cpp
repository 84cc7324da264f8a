#include "Engine/Drawing/GraphicsCard.h"

#include <stdexcept>
#include <string>

#include <GLES3/gl3.h>

namespace Engine::Drawing {

namespace {

constexpr const char* vertexSource = R"(#version 300 es
layout(location = 0) in vec2 position;
layout(location = 1) in vec2 uvIn;
layout(location = 2) in vec4 colorIn;
layout(location = 3) in float sharpness;
layout(location = 4) in uvec2 pageAndSoftness;

uniform vec2 viewport;

out vec2 uv;
out vec4 color;
flat out vec2 edge;
flat out int page;

void main() {
    uv = uvIn;
    color = colorIn;
    edge = vec2(sharpness, float(pageAndSoftness.y));
    page = int(pageAndSoftness.x);
    gl_Position = vec4(position * viewport - 1.0, 0.0, 1.0);
}
)";

// One shader for pictures, letters and boxes, so that they share a call: a picture has an edge of steepness 1, which
// leaves its pixels as they are. The textures are read slightly sharper than their size on the screen suggests.
// Full precision, because the software renderer has to imitate less of it and takes twice as long.
constexpr const char* fragmentSource = R"(
precision highp float;

in vec2 uv;
in vec4 color;
flat in vec2 edge;
flat in int page;

uniform sampler2D pages[4];

out vec4 result;

void main() {
    vec4 value;
    if (page == 0) value = texture(pages[0], uv, -0.5);
    else if (page == 1) value = texture(pages[1], uv, -0.5);
    else if (page == 2) value = texture(pages[2], uv, -0.5);
    else if (page == 3) value = texture(pages[3], uv, -0.5);
    else value = vec4(1.0 - 0.5 * length(uv));

    value = clamp((value - 0.5) * edge.x + 0.5, 0.0, 1.0);
    value = mix(value, value * value * (3.0 - 2.0 * value), edge.y);
#ifdef MASK
    if (value.a * color.a < 0.5) discard;
#endif
    result = value * color;
}
)";

unsigned CompileShader(GLenum kind, const std::string& source) {
    const unsigned shader = glCreateShader(kind);
    const char* text = source.c_str();
    glShaderSource(shader, 1, &text, nullptr);
    glCompileShader(shader);
    GLint isCompiled = 0;
    glGetShaderiv(shader, GL_COMPILE_STATUS, &isCompiled);
    if (!isCompiled) {
        char message[1024] = "";
        glGetShaderInfoLog(shader, sizeof message, nullptr, message);
        throw std::runtime_error(std::string("shader: ") + message);
    }
    return shader;
}

void DescribeVertex() {
    const auto at = [](std::size_t offset) { return reinterpret_cast<const void*>(offset); };
    glVertexAttribPointer(0, 2, GL_FLOAT, GL_FALSE, sizeof(Vertex), at(offsetof(Vertex, position)));
    glVertexAttribPointer(1, 2, GL_FLOAT, GL_FALSE, sizeof(Vertex), at(offsetof(Vertex, uv)));
    glVertexAttribPointer(2, 4, GL_UNSIGNED_BYTE, GL_TRUE, sizeof(Vertex), at(offsetof(Vertex, color)));
    glVertexAttribPointer(3, 1, GL_FLOAT, GL_FALSE, sizeof(Vertex), at(offsetof(Vertex, sharpness)));
    glVertexAttribIPointer(4, 2, GL_UNSIGNED_BYTE, sizeof(Vertex), at(offsetof(Vertex, page)));
    for (unsigned attribute = 0; attribute < 5; ++attribute) glEnableVertexAttribArray(attribute);
}

}

GraphicsCard::GraphicsCard() : m_showing(Compile(false)), m_masking(Compile(true)) {
    glGenVertexArrays(1, &m_arrays);
    glGenBuffers(1, &m_vertices);
    glGenBuffers(1, &m_indices);
    glBindVertexArray(m_arrays);
    glBindBuffer(GL_ARRAY_BUFFER, m_vertices);
    glBindBuffer(GL_ELEMENT_ARRAY_BUFFER, m_indices);
    DescribeVertex();
}

GraphicsCard::~GraphicsCard() {
    m_textures.FreeAbandoned();
    glDeleteBuffers(1, &m_vertices);
    glDeleteBuffers(1, &m_indices);
    glDeleteVertexArrays(1, &m_arrays);
    glDeleteProgram(m_showing.id);
    glDeleteProgram(m_masking.id);
}

GraphicsCard::Program GraphicsCard::Compile(bool isMask) {
    const unsigned vertex = CompileShader(GL_VERTEX_SHADER, vertexSource);
    const unsigned fragment = CompileShader(
        GL_FRAGMENT_SHADER, std::string("#version 300 es\n") + (isMask ? "#define MASK\n" : "") + fragmentSource);
    const unsigned id = glCreateProgram();
    glAttachShader(id, vertex);
    glAttachShader(id, fragment);
    glLinkProgram(id);
    glDeleteShader(vertex);
    glDeleteShader(fragment);
    GLint isLinked = 0;
    glGetProgramiv(id, GL_LINK_STATUS, &isLinked);
    if (!isLinked) throw std::runtime_error("the shaders don't fit together");

    glUseProgram(id);
    const GLint units[Batch::maxPages] = {0, 1, 2, 3};
    glUniform1iv(glGetUniformLocation(id, "pages"), Batch::maxPages, units);
    return {id, glGetUniformLocation(id, "viewport")};
}

void GraphicsCard::Draw(const DrawList& list, int width, int height, Color background) {
    m_textures.FreeAbandoned();

    glViewport(0, 0, width, height);
    glDisable(GL_SCISSOR_TEST);
    glDisable(GL_DEPTH_TEST);
    glDisable(GL_CULL_FACE);
    glColorMask(GL_TRUE, GL_TRUE, GL_TRUE, GL_TRUE);
    glClearColor(background.r, background.g, background.b, 1);
    glClearStencil(0);
    glClear(GL_COLOR_BUFFER_BIT | GL_STENCIL_BUFFER_BIT);
    glEnable(GL_SCISSOR_TEST);
    glEnable(GL_BLEND);
    glBlendFunc(GL_ONE, GL_ONE_MINUS_SRC_ALPHA);

    glBindVertexArray(m_arrays);
    glBindBuffer(GL_ARRAY_BUFFER, m_vertices);
    glBufferData(GL_ARRAY_BUFFER, static_cast<GLsizeiptr>(list.Vertices().size_bytes()), list.Vertices().data(),
                 GL_STREAM_DRAW);
    glBufferData(GL_ELEMENT_ARRAY_BUFFER, static_cast<GLsizeiptr>(list.Indices().size_bytes()), list.Indices().data(),
                 GL_STREAM_DRAW);

    std::size_t firstIndex = 0;
    for (const Batch& batch : list.Batches()) {
        Apply(batch, width, height);
        glDrawElements(GL_TRIANGLES, static_cast<GLsizei>(batch.indexCount), GL_UNSIGNED_INT,
                       reinterpret_cast<const void*>(firstIndex * sizeof(std::uint32_t)));
        firstIndex += batch.indexCount;
    }
}

void GraphicsCard::Apply(const Batch& batch, int width, int height) {
    const bool shows = batch.masking.action == Masking::Action::Show;
    const Program& program = shows ? m_showing : m_masking;
    glUseProgram(program.id);
    glUniform2f(program.viewport, 2 / static_cast<float>(width), 2 / static_cast<float>(height));
    glScissor(batch.clip.x, batch.clip.y, batch.clip.width, batch.clip.height);

    const bool isMasked = !shows || batch.masking.level > 0;
    isMasked ? glEnable(GL_STENCIL_TEST) : glDisable(GL_STENCIL_TEST);
    if (isMasked) {
        glStencilFunc(GL_EQUAL, batch.masking.level, 0xFF);
        const GLenum action = shows ? GL_KEEP : batch.masking.action == Masking::Action::Raise ? GL_INCR : GL_DECR;
        glStencilOp(GL_KEEP, GL_KEEP, action);
    }
    const GLboolean writes = shows ? GL_TRUE : GL_FALSE;
    glColorMask(writes, writes, writes, writes);

    for (std::size_t i = 0; i < batch.pageCount; ++i) {
        glActiveTexture(GL_TEXTURE0 + static_cast<GLenum>(i));
        glBindTexture(GL_TEXTURE_2D, m_textures.Send(*batch.pages[i]));
    }
}

Image GraphicsCard::ReadPixels(int width, int height) const {
    Image upsideDown(width, height);
    glPixelStorei(GL_PACK_ALIGNMENT, 1);
    glReadPixels(0, 0, width, height, GL_RGBA, GL_UNSIGNED_BYTE, upsideDown.Pixels().data());
    Image image(width, height);
    const auto rowBytes = static_cast<std::size_t>(width) * 4;
    for (int y = 0; y < height; ++y) {
        std::copy_n(upsideDown.At(0, height - 1 - y), rowBytes, image.At(0, y));
        for (int x = 0; x < width; ++x) image.At(x, y)[3] = 255;
    }
    return image;
}

}
