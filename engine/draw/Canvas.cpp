/*
 * Collects a frame of triangles in memory and sends it to OpenGL with as little drawing as it can.
 * After Begin, the Draw calls append vertices, indices and batches; Flush then compares the frame
 * with the last one. It either repaints a few small areas over the still picture, or shows the
 * picture of an unchanged beginning and draws the rest. Both ways go through DrawIndices, which
 * plans the calls and uploads the indices in their order. Flush swaps the two frames, so Begin
 * must come before the next Draw.
 */
#include "engine/draw/Canvas.h"

#include <GLES3/gl3.h>

#include <algorithm>
#include <cstddef>
#include <limits>
#include <stdexcept>
#include <string>
#include <utility>

#include "engine/device/Screen.h"
#include "engine/scene/GameLoop.h"

namespace quillow {
namespace {

constexpr float far = std::numeric_limits<float>::infinity();
// Parts of the window: that much is painted anew rather than all, in so many places, and that much more in one place
// rather than in two.
constexpr float smallPart = 0.2f, smallGap = 0.01f;
constexpr size_t mostPlaces = 4;

// The tint is premultiplied, and glow lowers only its alpha. White at alpha 0.5 with glow 1
// becomes colour 0.5 and alpha 0, so the blend keeps what lies below and adds 0.5 to it.
constexpr const char* vertexShader = R"(#version 300 es
layout(location = 0) in vec4 corner;
layout(location = 1) in vec4 color;
layout(location = 2) in vec3 look;
uniform vec4 view;  // Middle and half the size of the shown world.
out vec2 at; out vec4 tint; out vec2 style;
void main() {
  at = corner.zw; style = look.yz;
  tint = vec4(color.rgb * color.a, color.a * (1.0 - look.x));
  gl_Position = vec4((corner.xy - view.xy) / view.zw, 0.0, 1.0);
})";
// The endings below stand in the order of Paint, which picks the program. For letters, fwidth fits
// the edge to the size of a pixel, and the floor of 0.001 keeps the two ends of smoothstep apart,
// since equal ones are undefined. For masks, a discarded pixel leaves the stencil as it is.
constexpr const char* fragmentShader = R"(#version 300 es
precision mediump float;
in highp vec2 at; in vec4 tint; in vec2 style;
uniform sampler2D image;
out vec4 result;
void main() {
  vec4 texel = texture(image, at, -0.5);  // Rather too sharp than blurred when made smaller.
  )";
// One small program for each kind of picture: a common one costs several times as much a frame.
constexpr std::array<const char*, 3> paints{"result = texel * tint; }",
                                            R"(float width = max(fwidth(texel.r) * 0.7, max(style.y, 0.001));
  result = smoothstep(style.x - width, style.x + width, texel.r) * tint; })",
                                            "if (texel.a < 0.5) discard; result = texel; }"};

Rectangle Around(const Rectangle& one, const Rectangle& other)
{
    Rectangle both = one;
    both.Include(other.min);
    both.Include(other.max);
    return both;
}

float Extent(const Rectangle& area)
{
    return area.Size().x * area.Size().y;
}

GLuint Link(const std::string& paint)
{
    const GLuint program = glCreateProgram();
    std::string faults;
    const auto hear = [&faults](auto read, GLuint from) {
        std::array<char, 1000> text{};
        read(from, GLsizei(text.size()), nullptr, text.data());
        faults += text.data();
    };
    for (const auto& [type, text] : {std::pair(GL_VERTEX_SHADER, std::string(vertexShader)),
                                     std::pair(GL_FRAGMENT_SHADER, fragmentShader + paint)}) {
        const GLuint shader = glCreateShader(type);
        const char* source = text.c_str();
        glShaderSource(shader, 1, &source, nullptr);
        glCompileShader(shader);
        hear(glGetShaderInfoLog, shader);
        glAttachShader(program, shader);
        glDeleteShader(shader);
    }
    glLinkProgram(program);
    hear(glGetProgramInfoLog, program);
    GLint isLinked = GL_FALSE;
    glGetProgramiv(program, GL_LINK_STATUS, &isLinked);
    if (!isLinked) throw std::runtime_error("No OpenGL ES 3: " + faults);
    return program;
}

}  // namespace

Canvas::Canvas() : white(1, 1)
{
    white.Fill({});
    for (size_t i = 0; i < programs.size(); ++i) programs[i] = Link(paints[i]);
    glGenVertexArrays(1, &vertexArray);
    glBindVertexArray(vertexArray);
    glGenBuffers(1, &vertexBuffer);
    glGenBuffers(1, &indexBuffer);
    glBindBuffer(GL_ARRAY_BUFFER, vertexBuffer);
    glBindBuffer(GL_ELEMENT_ARRAY_BUFFER, indexBuffer);
    const auto attribute = [](GLuint index, int count, GLenum type, bool normalized, size_t offset) {
        glVertexAttribPointer(index, count, type, normalized, sizeof(Vertex), reinterpret_cast<void*>(offset));
        glEnableVertexAttribArray(index);
    };
    attribute(0, 4, GL_FLOAT, false, offsetof(Vertex, corner));
    attribute(1, 4, GL_UNSIGNED_BYTE, true, offsetof(Vertex, color));
    // Reads glow, edge and softness as one attribute, so they must stay three floats in a row in
    // Vertex.
    attribute(2, 3, GL_FLOAT, false, offsetof(Vertex, glow));
    still.Take(0, Screen::size);  // The first time takes long: better before there is anything to see.
}

Canvas::~Canvas()
{
    glDeleteBuffers(1, &vertexBuffer);
    glDeleteBuffers(1, &indexBuffer);
    glDeleteVertexArrays(1, &vertexArray);
    for (const GLuint program : programs) glDeleteProgram(program);
}

void Canvas::Begin(Rectangle shownWorld, Color background)
{
    frame.shownWorld = shownWorld;
    frame.windowSize = Screen::size;
    frame.background = background;
    frame.vertices.clear();
    frame.indices.clear();
    frame.batches.clear();
    openings = {shownWorld};
    alpha = 1;
    IgnoreMasks();
}

// Not when all of it lies beside the window, or beside a mask that it must lie in, such as the rows of a long list.
bool Canvas::IsSeen(std::span<const Corner> corners) const
{
    Rectangle area{corners[0].at * zoom + shift, corners[0].at * zoom + shift};
    for (const Corner& corner : corners.subspan(1)) area.Include(corner.at * zoom + shift);
    // How many openings count: entry 0 is the shown world, entry n is level n. Inside level 2
    // needs entries 0 to 2; outside it, or as its shape, 0 and 1. Ignored masks have level 0, so
    // only the shown world counts. The openings up to that level must exist already.
    const size_t count = size_t(mask.level) + (mask.mode == MaskMode::Inside || mask.mode == MaskMode::Ignore);
    return std::all_of(openings.begin(), openings.begin() + ptrdiff_t(count),
                       [&](const Rectangle& opening) { return opening.Touches(area); });
}

void Canvas::Prepare(const Texture* texture, const Look& look)
{
    if (!texture) texture = &white;
    const GLuint id = texture->Id();
    const Paint paint = mask.mode == MaskMode::Shape ? Paint::Mask : look.edge > 0 ? Paint::Letter : Paint::Sprite;
    // IsLike leaves the version out, but the comparison of frames does not: a texture with a new
    // version under the same id counts as a change.
    const Batch batch{id, texture->Version(), paint, mask, frame.indices.size()};
    if (frame.batches.empty() || !frame.batches.back().IsLike(batch)) frame.batches.push_back(batch);
    SetColor(look.color);
    pattern.glow = look.glow;
    pattern.edge = look.edge;
    pattern.softness = look.softness;
}

void Canvas::SetColor(Color color)
{
    pattern.color = {ToByte(color.r), ToByte(color.g), ToByte(color.b), ToByte(color.a * alpha)};
}

void Canvas::Add(const Corner& corner)
{
    const Vector2 at = corner.at * zoom + shift;
    if (mask.mode == MaskMode::Shape) openings.back().Include(at);
    frame.vertices.emplace_back(pattern).corner = {at, corner.uv};
}

void Canvas::Draw(const Texture* texture, const std::array<Corner, 4>& corners, const Look& look)
{
    if (!IsSeen(corners)) return;
    Prepare(texture, look);
    const uint32_t first = uint32_t(frame.vertices.size());
    for (const Corner& corner : corners) Add(corner);
    // Two triangles share the diagonal from the first corner to the third: with first = 8 they are
    // 8, 9, 10 and 8, 10, 11. Hence the corners must go around.
    frame.indices.insert(frame.indices.end(), {first, first + 1, first + 2, first, first + 2, first + 3});
}

void Canvas::Draw(const Texture* texture, std::span<const Corner> corners, std::span<const int> triangles,
                  const Look& look, std::span<const Color> colors)
{
    if (corners.empty() || !IsSeen(corners)) return;
    Prepare(texture, look);
    const uint32_t first = uint32_t(frame.vertices.size());
    for (size_t i = 0; i < corners.size(); ++i) {
        if (!colors.empty()) SetColor(look.color * colors[i]);
        Add(corners[i]);
    }
    // The given indices count from 0 within these corners. They must come in threes, because
    // FindSmallChanges and CountSame work in whole triangles.
    for (const int index : triangles) frame.indices.push_back(first + uint32_t(index));
}

void Canvas::TakeBack(const Mark& mark)
{
    // The openings are not cut back. A shape taken back can leave its opening too wide, which
    // costs some needless vertices but hides nothing.
    frame.vertices.resize(mark.vertices);
    frame.indices.resize(mark.indices);
    frame.batches.resize(mark.batches);
}

void Canvas::PrepareState() const
{
    const Vector2 center = frame.shownWorld.Center(), half = frame.shownWorld.Size() * 0.5f;
    for (const GLuint program : programs) {
        glUseProgram(program);
        glUniform4f(glGetUniformLocation(program, "view"), center.x, center.y, half.x, half.y);
    }
    glBindVertexArray(vertexArray);
    glBindBuffer(GL_ARRAY_BUFFER, vertexBuffer);
    glEnable(GL_BLEND);
    glBlendFunc(GL_ONE, GL_ONE_MINUS_SRC_ALPHA);
    // Colours must be writable before Flush clears the window, as glClear obeys the colour mask.
    Apply({});
    glClearColor(frame.background.r, frame.background.g, frame.background.b, 1);
}

void Canvas::Flush()
{
    PrepareState();
    glBufferData(GL_ARRAY_BUFFER, GLsizeiptr(frame.vertices.size() * sizeof(Vertex)), frame.vertices.data(),
                 GL_STREAM_DRAW);
    const size_t all = frame.indices.size();
    // Also below the still picture: chips that draw in tiles need not fetch what is cleared.
    glClear(GL_COLOR_BUFFER_BIT | GL_DEPTH_BUFFER_BIT | GL_STENCIL_BUFFER_BIT);
    const int now = GameLoop::FrameCount();
    const bool hasRested = now - std::exchange(lastChange, now) >= StillPicture::restSteps;
    // Repainting single places needs a picture of the whole last frame; one that ends earlier
    // lacks what was drawn after its end.
    const auto changes = still.End() == lastFrame.indices.size() ? FindSmallChanges() : std::vector<Rectangle>();
    if (!changes.empty()) {
        still.Show(all);
        for (const Rectangle& area : changes) Repaint(area);
        still.Take(all, frame.windowSize);
    } else {
        const size_t same = CountSame();
        size_t drawn = still.Show(same);
        // The picture is taken between the two draws, while nothing after `end` is in the window
        // yet. Say 600 of 900 indices are the same, the picture holds 300 and 600 is chosen: 300
        // to 600 are drawn, the picture is taken, then 600 to 900 follow.
        if (const size_t end = still.ChooseEnd(same); end > drawn) {
            DrawIndices(drawn, end, frame.shownWorld);
            still.Take(end, frame.windowSize);
            drawn = end;
        }
        DrawIndices(drawn, all, frame.shownWorld);
        if (hasRested) still.Take(all, frame.windowSize);  // Most likely it rests again.
    }
    std::swap(frame, lastFrame);
}

// Where a frame differs from the last one, if it is made of the same things and that is a small part of the window: a
// clock or two went on.
std::vector<Rectangle> Canvas::FindSmallChanges() const
{
    const Frame &now = frame, &last = lastFrame;
    // With equal indices and batches, a triangle can be compared with the one at the same position
    // in the last frame. Batches hold the texture's version, so a changed texture also ends the
    // search here.
    if (!now.IsSameView(last) || now.vertices.size() != last.vertices.size() || now.batches != last.batches ||
        now.indices != last.indices)
        return {};
    const float whole = Extent(now.shownWorld);
    std::vector<Rectangle> changes;
    for (auto corner = now.indices.begin(); corner != now.indices.end(); corner += 3) {
        if (std::all_of(corner, corner + 3, [&](uint32_t i) { return now.vertices[i] == last.vertices[i]; })) continue;
        const std::span triangle(corner, 3);
        // The old and the new place together, so that what has moved away is wiped as well.
        const Rectangle area = Around(now.AreaOf(triangle), last.AreaOf(triangle));
        // Joins two places when the box around both costs little more. In a world of 10 by 20 the
        // allowance is 2: unit squares with a gap of 1 need 3, less than 1 + 1 + 2, and join; with
        // a gap of 3 they need 5 and stay apart.
        const auto near = std::ranges::find_if(changes, [&](const Rectangle& other) {
            return Extent(Around(area, other)) < Extent(area) + Extent(other) + smallGap * whole;
        });
        if (near != changes.end())
            *near = Around(area, *near);
        else if (changes.size() < mostPlaces)
            changes.push_back(area);
        else
            return {};
    }
    float sum = 0;
    for (const Rectangle& area : changes) sum += Extent(area);
    // The result is empty for too much change and also for none. In the second case Flush goes on
    // to CountSame, which finds everything the same.
    return sum < smallPart * whole ? changes : std::vector<Rectangle>();
}

// Above the last picture, which is shown already.
void Canvas::Repaint(const Rectangle& area)
{
    const Vector2 world = frame.shownWorld.Size(), window = frame.windowSize;
    const Vector2 pixel{world.x / window.x, world.y / window.y};
    const Vector2 corner = area.min - frame.shownWorld.min, size = area.Size();
    glEnable(GL_SCISSOR_TEST);
    // The casts cut fractions off, so a margin is added. A place from pixel 10.6 with a width of
    // 5.2 ends at 15.8; the scissor begins at 10 - 1 = 9 and is 5 + 3 = 8 wide, up to 17.
    glScissor(int(corner.x / pixel.x) - 1, int(corner.y / pixel.y) - 1, int(size.x / pixel.x) + 3,
              int(size.y / pixel.y) + 3);
    glClear(GL_COLOR_BUFFER_BIT);
    // Three pixels are more than the scissor's margin reaches, so what only touches the cleared
    // border is planned too.
    DrawIndices(0, frame.indices.size(), {area.min - pixel * 3, area.max + pixel * 3});
    glDisable(GL_SCISSOR_TEST);
}

size_t Canvas::CountSame() const
{
    const Frame &now = frame, &last = lastFrame;
    if (!now.IsSameView(last)) return 0;
    const auto count = [](const auto& one, const auto& other) {
        return std::mismatch(one.begin(), one.end(), other.begin(), other.end()).first - one.begin();
    };
    const size_t vertexCount = size_t(count(now.vertices, last.vertices));
    const size_t batchCount = size_t(count(now.batches, last.batches));
    auto end = now.indices.begin() + count(now.indices, last.indices);
    // The first batch that differs may begin earlier in either frame: 30 now and 36 before leaves
    // 30.
    for (const Frame* one : {&now, &last})
        if (batchCount < one->batches.size())
            end = std::min(end, now.indices.begin() + ptrdiff_t(one->batches[batchCount].firstIndex));
    // An index can be the same and still point at a vertex that has changed.
    end = std::find_if(now.indices.begin(), end, [&](uint32_t vertex) { return vertex >= vertexCount; });
    return size_t(end - now.indices.begin()) / 3 * 3;
}

size_t Canvas::EndOf(size_t batch) const
{
    return batch + 1 < frame.batches.size() ? frame.batches[batch + 1].firstIndex : frame.indices.size();
}

// Whether anything in that part is drawn by the masks that are marked after this batch, which clears those before.
bool Canvas::NeedsMasks(size_t batch, size_t from, size_t to) const
{
    while (++batch < frame.batches.size() && frame.batches[batch].mask.mode != MaskMode::Clear) {
        const MaskMode mode = frame.batches[batch].mask.mode;
        const bool isMasked = mode == MaskMode::Inside || mode == MaskMode::Outside;
        if (isMasked && std::max(frame.batches[batch].firstIndex, from) < std::min(EndOf(batch), to)) return true;
    }
    return false;
}

// Into the earliest call of its kind, so that the least has to come after it. It stays above all that it touches.
void Canvas::Join(std::vector<DrawCall>& calls, const Batch& batch, const DrawCall::Part& part)
{
    const auto mayPass = [&](const DrawCall& call) {
        return !batch.ChangesMasks() && !call.batch->ChangesMasks() &&
               std::ranges::none_of(call.parts, [&part](const auto& other) { return other.area.Touches(part.area); });
    };
    DrawCall* joined = nullptr;
    // Goes back from the last call. Likeness is checked before the stop, since a part added at the
    // end of a call is drawn above that call even where they touch. Pictures with textures A, B, A
    // make two calls if the last one does not touch B.
    for (auto call = calls.rbegin(); call != calls.rend(); ++call) {
        if (call->batch->IsLike(batch)) joined = &*call;
        if (!mayPass(*call)) break;
    }
    if (!joined) joined = &calls.emplace_back(DrawCall{.batch = &batch});
    joined->parts.push_back(part);
    joined->indexCount += part.indices.size();
}

Rectangle Canvas::Frame::AreaOf(std::span<const uint32_t> indices) const
{
    const auto placeOf = [this](uint32_t index) { return vertices[index].corner.at; };
    Rectangle area{placeOf(indices[0]), placeOf(indices[0])};
    for (const uint32_t index : indices) area.Include(placeOf(index));
    return area;
}

// Of what reaches that area. Masks are marked also where they stand before `from`, for the rest that needs them.
std::vector<Canvas::DrawCall> Canvas::PlanCalls(size_t from, size_t to, const Rectangle& area) const
{
    std::vector<DrawCall> calls;
    bool isMarking = false;
    for (size_t i = 0; i < frame.batches.size(); ++i) {
        const Batch& batch = frame.batches[i];
        if (batch.mask.mode == MaskMode::Clear) {
            isMarking = NeedsMasks(i, from, to);
            if (isMarking) calls.push_back({.batch = &batch});
        }
        const bool isShape = batch.mask.mode == MaskMode::Shape;
        // Flush has cleared the stencil, so shapes are marked again from their first index, while
        // the rest begins at `from`. With `from` = 30, a shape at 6 to 12 is drawn whole and a
        // picture at 24 to 48 from 30 on.
        const size_t first = isShape ? batch.firstIndex : std::max(batch.firstIndex, from);
        const size_t end = std::min(EndOf(i), to);
        if (first >= end || (isShape && !isMarking)) continue;
        const auto indices = std::span(frame.indices).subspan(first, end - first);
        if (const Rectangle reached = frame.AreaOf(indices); reached.Touches(area))
            Join(calls, batch, {reached, indices});
    }
    return calls;
}

void Canvas::DrawIndices(size_t from, size_t to, const Rectangle& area)
{
    const std::vector<DrawCall> calls = PlanCalls(from, to, area);
    planned.clear();
    for (const DrawCall& call : calls)
        for (const auto& part : call.parts) planned.insert(planned.end(), part.indices.begin(), part.indices.end());
    glBufferData(GL_ELEMENT_ARRAY_BUFFER, GLsizeiptr(planned.size() * sizeof(uint32_t)), planned.data(),
                 GL_STREAM_DRAW);
    const Batch* last = nullptr;
    size_t first = 0;
    for (const DrawCall& call : calls) {
        const Batch& batch = *call.batch;
        if (!last || last->mask != batch.mask) Apply(batch.mask);
        // `last` stays as it is: clearing changes no mask state, program or texture that the next
        // call relies on.
        if (batch.mask.mode == MaskMode::Clear) continue;
        if (!last || last->paint != batch.paint) glUseProgram(programs[size_t(batch.paint)]);
        if (!last || last->texture != batch.texture) glBindTexture(GL_TEXTURE_2D, batch.texture);
        glDrawElements(GL_TRIANGLES, GLsizei(call.indexCount), GL_UNSIGNED_INT,
                       reinterpret_cast<void*>(first * sizeof(uint32_t)));
        first += call.indexCount;
        last = &batch;
    }
    // Makes colours writable again after a mask shape, which the glClear of a following Repaint
    // needs.
    Apply({});
}

void Canvas::ClearMasks()
{
    frame.batches.push_back({.mask = {MaskMode::Clear}, .firstIndex = frame.indices.size()});
}

void Canvas::DrawMaskShapes(int level)
{
    mask = {MaskMode::Shape, level};
    // Keeps the shown world and the levels around this one. Another call for the same level begins
    // its opening anew and forgets how far the earlier shapes reached.
    openings.resize(size_t(level));
    openings.push_back({{far, far}, {-far, -far}});  // Grows with each shape.
}

// A pixel's stencil value is the innermost level that has a shape there. Shapes of one level join: only the first
// of them finds the value of the level around it.
void Canvas::Apply(const MaskState& mask)
{
    if (mask.mode == MaskMode::Clear) return glClear(GL_STENCIL_BUFFER_BIT);
    const bool isShape = mask.mode == MaskMode::Shape;
    mask.mode == MaskMode::Ignore ? glDisable(GL_STENCIL_TEST) : glEnable(GL_STENCIL_TEST);
    glColorMask(!isShape, !isShape, !isShape, !isShape);
    // For level 2, Inside passes where the value is 2 or more, so deeper levels count as well.
    // Outside and Shape pass where it is exactly 1: within the level around it and in no shape of
    // this one.
    if (mask.mode == MaskMode::Inside)
        glStencilFunc(GL_LEQUAL, mask.level, 0xff);
    else
        glStencilFunc(GL_EQUAL, mask.level - 1, 0xff);
    // The third operation acts where the test passes. A shape of level 2 turns 1 into 2 there, so
    // a second shape over it finds 2, fails the test and does not count twice.
    glStencilOp(GL_KEEP, GL_KEEP, isShape ? GL_INCR : GL_KEEP);
}

}  // namespace quillow
