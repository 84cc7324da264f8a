#include "Engine/Drawing/GraphicsCard.h"

#include <algorithm>
#include <stdexcept>
#include <string>

#include <GLES3/gl3.h>

namespace Engine::Drawing {

namespace {

constexpr const char* vertexSource = R"(
layout(location = 0) in vec2 position;
layout(location = 1) in vec2 uvIn;
layout(location = 2) in vec4 colorIn;
layout(location = 3) in vec2 edgeIn;

uniform vec2 viewport;

out vec2 uv;
out vec4 color;
flat out vec2 edge;

void main() {
    uv = uvIn;
    color = colorIn;
    edge = edgeIn;
    gl_Position = vec4(position * viewport - 1.0, 0.0, 1.0);
}
)";

// Pictures are drawn with a mipmap bias of -0.5, to look slightly sharper. For letters and boxes, `value` is 0.5 on the
// edge of the shape, higher inside and lower outside.
//
// The shader uses highp to be fast without a graphics card, too. There, the CPU would have to emulate lower precisions,
// which would take twice as long.
constexpr const char* fragmentSource = R"(
precision highp float;

in vec2 uv;
in vec4 color;
flat in vec2 edge;

uniform sampler2D page;
uniform sampler2D table;

out vec4 result;

void main() {
#ifdef PICTURE
    result = texture(page, uv, -0.5) * color;
#elif defined(RECOLOURED)
    vec4 picture = texture(page, uv, -0.5);
    vec2 size = vec2(textureSize(table, 0));
    float column = picture.r / max(picture.a, 0.001) * (size.x - 1.0);
    result = textureLod(table, (vec2(column, edge.x) + 0.5) / size, 0.0) * picture.a * color;
#else
#ifdef LETTERS
    float value = texture(page, uv).r;
#else
    float value = 1.0 - 0.5 * length(uv);
#endif
    value = clamp((value - 0.5) * edge.x + 0.5, 0.0, 1.0);
    result = mix(value, value * value * (3.0 - 2.0 * value), edge.y) * color;
#endif
#ifdef MASK
    if (result.a < 0.5) discard;
#endif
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
    glVertexAttribPointer(3, 2, GL_FLOAT, GL_FALSE, sizeof(Vertex), at(offsetof(Vertex, sharpness)));
    for (unsigned attribute = 0; attribute < 4; ++attribute) glEnableVertexAttribArray(attribute);
}

}

GraphicsCard::GraphicsCard() {
    glGenVertexArrays(1, &m_arrays);
    glGenBuffers(1, &m_vertices);
    glGenBuffers(1, &m_indices);
    glBindVertexArray(m_arrays);
    glBindBuffer(GL_ARRAY_BUFFER, m_vertices);
    glBindBuffer(GL_ELEMENT_ARRAY_BUFFER, m_indices);
    DescribeVertex();
    glGenSamplers(1, &m_samplerWithoutMipmaps);
    for (const auto filter : {GL_TEXTURE_MIN_FILTER, GL_TEXTURE_MAG_FILTER})
        glSamplerParameteri(m_samplerWithoutMipmaps, filter, GL_LINEAR);
    for (const auto wrap : {GL_TEXTURE_WRAP_S, GL_TEXTURE_WRAP_T})
        glSamplerParameteri(m_samplerWithoutMipmaps, wrap, GL_CLAMP_TO_EDGE);
}

GraphicsCard::~GraphicsCard() {
    m_textures.FreeDestroyedTextures();
    glDeleteSamplers(1, &m_samplerWithoutMipmaps);
    glDeleteBuffers(1, &m_vertices);
    glDeleteBuffers(1, &m_indices);
    glDeleteVertexArrays(1, &m_arrays);
    for (const Program& program : m_programs) glDeleteProgram(program.id);
}

const GraphicsCard::Program& GraphicsCard::ProgramFor(const Shape& shape) {
    const bool isPicture = shape.texture && shape.texture->Format() == PixelFormat::Rgba;
    const Kind kind = isPicture       ? (shape.table ? Kind::Recoloured : Kind::Picture)
                      : shape.texture ? Kind::Letters
                                      : Kind::Box;
    const bool isMask = shape.masking.action != Masking::Action::Show;
    Program& program = m_programs[2 * static_cast<std::size_t>(kind) + isMask];
    if (program.id == 0) program = Compile(kind, isMask);
    return program;
}

GraphicsCard::Program GraphicsCard::Compile(Kind kind, bool isMask) {
    constexpr const char* names[] = {"PICTURE", "RECOLOURED", "LETTERS", "BOX"};
    const std::string start = "#version 300 es\n#define " + std::string(names[static_cast<std::size_t>(kind)]) +
                              (isMask ? "\n#define MASK\n" : "\n");
    const unsigned vertex = CompileShader(GL_VERTEX_SHADER, start + vertexSource);
    const unsigned fragment = CompileShader(GL_FRAGMENT_SHADER, start + fragmentSource);
    const unsigned id = glCreateProgram();
    glAttachShader(id, vertex);
    glAttachShader(id, fragment);
    glLinkProgram(id);
    glDeleteShader(vertex);
    glDeleteShader(fragment);
    GLint isLinked = 0;
    glGetProgramiv(id, GL_LINK_STATUS, &isLinked);
    if (!isLinked) throw std::runtime_error("cannot link the shaders");
    if (kind == Kind::Recoloured) {
        glUseProgram(id);
        glUniform1i(glGetUniformLocation(id, "table"), 1);
    }
    return {id, glGetUniformLocation(id, "viewport")};
}

void GraphicsCard::Draw(const DrawList& list, std::span<const PixelRect> areas, int width, int height, Color background) {
    m_textures.FreeDestroyedTextures();
    m_callCount = 0;
    if (areas.empty()) return;

    glViewport(0, 0, width, height);
    glDisable(GL_DEPTH_TEST);
    glDisable(GL_CULL_FACE);
    glEnable(GL_SCISSOR_TEST);
    glBlendFunc(GL_ONE, GL_ONE_MINUS_SRC_ALPHA);
    glClearColor(background.r, background.g, background.b, 1);
    glClearStencil(0);
    glActiveTexture(GL_TEXTURE0);

    glBindVertexArray(m_arrays);
    glBindBuffer(GL_ARRAY_BUFFER, m_vertices);
    glBufferData(GL_ARRAY_BUFFER, static_cast<GLsizeiptr>(list.Vertices().size_bytes()), list.Vertices().data(),
                 GL_STREAM_DRAW);
    for (const PixelRect& area : areas) DrawArea(list, area, width, height);
}

void GraphicsCard::DrawArea(const DrawList& list, const PixelRect& area, int width, int height) {
    m_calls.clear();
    m_callIndices.clear();
    // Find the frontmost shape that covers the whole area. Shapes behind it aren't drawn.
    const auto shapes = list.Shapes();
    auto first = shapes.end();
    while (first != shapes.begin() && !(--first)->cover.Contains(area)) {
    }
    const bool isFilled = first != shapes.end() && first->cover.Contains(area);
    bool isMasked = false;
    for (const Shape& shape : std::span(first, shapes.end())) {
        if (shape.isCovered || shape.bounds.Intersect(area).IsEmpty()) continue;
        const auto indices = list.IndicesOf(shape);
        if (m_calls.empty() || m_calls.back().isGround || !m_calls.back().firstShape->CanBatchWith(shape)) {
            m_calls.push_back({&shape, shape.clip.Intersect(area), m_callIndices.size(), 0, isFilled && m_calls.empty()});
        }
        m_calls.back().indexCount += indices.size();
        m_callIndices.insert(m_callIndices.end(), indices.begin(), indices.end());
        isMasked = isMasked || shape.masking != Masking{};
    }

    // Areas may overlap, and transparent shapes would be drawn twice there. Each area is therefore cleared right before
    // it is drawn, unless an opaque shape fills it.
    glColorMask(GL_TRUE, GL_TRUE, GL_TRUE, GL_TRUE);
    glScissor(area.x, area.y, area.width, area.height);
    const GLbitfield cleared = (isFilled ? 0 : GL_COLOR_BUFFER_BIT) | (isMasked ? GL_STENCIL_BUFFER_BIT : 0);
    if (cleared != 0) glClear(cleared);

    glBufferData(GL_ELEMENT_ARRAY_BUFFER, static_cast<GLsizeiptr>(std::span(m_callIndices).size_bytes()),
                 m_callIndices.data(), GL_STREAM_DRAW);
    for (const Call& call : m_calls) Run(call, width, height);
    m_callCount += m_calls.size();
}

void GraphicsCard::Run(const Call& call, int width, int height) {
    const Shape& shape = *call.firstShape;
    const Masking& masking = shape.masking;
    const bool shows = masking.action == Masking::Action::Show;
    const Program& program = ProgramFor(shape);
    glUseProgram(program.id);
    glUniform2f(program.viewport, 2 / static_cast<float>(width), 2 / static_cast<float>(height));
    glScissor(call.clip.x, call.clip.y, call.clip.width, call.clip.height);

    const bool isMasked = !shows || masking.level > 0;
    isMasked ? glEnable(GL_STENCIL_TEST) : glDisable(GL_STENCIL_TEST);
    if (isMasked) {
        glStencilFunc(GL_EQUAL, masking.level, 0xFF);
        glStencilOp(GL_KEEP, GL_KEEP, shows ? GL_KEEP : masking.action == Masking::Action::Raise ? GL_INCR : GL_DECR);
    }
    const GLboolean writes = shows ? GL_TRUE : GL_FALSE;
    glColorMask(writes, writes, writes, writes);

    call.isGround ? glDisable(GL_BLEND) : glEnable(GL_BLEND);
    if (shape.table) {
        glActiveTexture(GL_TEXTURE1);
        m_textures.Bind(*shape.table);
        glActiveTexture(GL_TEXTURE0);
    }
    if (shape.texture) m_textures.Bind(*shape.texture);
    glBindSampler(0, shape.skipsMipmaps ? m_samplerWithoutMipmaps : 0);
    glDrawElements(GL_TRIANGLES, static_cast<GLsizei>(call.indexCount), GL_UNSIGNED_INT,
                   reinterpret_cast<const void*>(call.firstIndex * sizeof(std::uint32_t)));
}

bool GraphicsCard::Prepare(const DrawList& list) {
    // Uploading this many pixels takes about a millisecond.
    int pixels = 512 * 512;
    // Each picture is created on a thread of its own. More threads would slow down the game.
    constexpr std::size_t mostPicturesInBackground = 2;
    m_coming.clear();
    for (const Shape& shape : list.Shapes()) {
        const Texture* texture = shape.texture;
        if (!texture || TextureStore::Has(*texture) || std::ranges::count(m_coming, texture) > 0) continue;
        if (m_textures.Prepare(*texture, pixels)) continue;
        m_coming.push_back(texture);
        if (pixels <= 0 || m_coming.size() == mostPicturesInBackground) break;
    }
    return m_coming.empty();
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
