/*
 * Traces the edges of a set of cells and turns them into meshes. Surround gives a closed line for
 * each edge, holes included; MakeRound can soften its corners, CreateLineMesh makes a ribbon of it
 * and Fill a surface. A line repeats its first point at the end, and the later steps count on
 * that. The cells lie to the left along a line, which tells inside from outside.
 */
#include "board_view/OutlineBuilder.h"

#include <algorithm>
#include <array>

namespace quillow {
namespace {

// The ways along the sides of cells, each to the left of the one before it.
constexpr std::array<Point, 4> ways{{{1, 0}, {0, 1}, {-1, 0}, {0, -1}}};

Vector2 OutsideOf(size_t way)
{
    return {float(ways[way].y), float(-ways[way].x)};
}

// Walks along the sides of the cells, with the cells on its left.
class Walker {
public:
    explicit Walker(const std::vector<Point>& cells) : cells(cells) {}

    // A corner is known by the cell to its upper right.
    bool IsSide(Point corner, size_t way) const
    {
        // Ordered so that around[way] is the cell to the left of the way and the one before it the
        // cell to the right. Going up, way 1, these are the upper left and the upper right.
        const std::array<Point, 4> around{
            {corner, {corner.x - 1, corner.y}, {corner.x - 1, corner.y - 1}, {corner.x, corner.y - 1}}};
        return Has(around[way]) && !Has(around[(way + 3) % 4]);
    }

    // Where cells only touch at a corner it turns to the other cell, so that they stay together.
    size_t NextWay(Point corner, size_t way) const
    {
        // 3 is a turn to the right and 0 is straight on; when neither is a side, only the left
        // turn remains.
        for (const size_t turn : {3, 0})
            if (IsSide(corner, (way + turn) % 4)) return (way + turn) % 4;
        return (way + 1) % 4;
    }

private:
    bool Has(Point cell) const { return std::ranges::count(cells, cell) > 0; }

    const std::vector<Point>& cells;
};

Vector2 InsideOf(Vector2 from, Vector2 to)
{
    return Normalised({from.y - to.y, to.x - from.x});
}

// A piece of a line that crosses level strips.
struct Slope {
    Vector2 low, high;
    float XAt(float y) const { return Lerp(low.x, high.x, (y - low.y) / (high.y - low.y)); }
};

}  // namespace

std::vector<OutlineBuilder::Line> OutlineBuilder::Surround(const std::vector<Point>& cells, float distance)
{
    const Walker walker(cells);
    std::vector<Line> lines;
    std::vector<Point> walked;  // Corners that were left to the right; each line has some.
    for (const Point start : cells) {
        // A closed line has some side that runs in way 0, so looking at lower sides alone finds
        // them all. walked keeps a line from being traced again from another of its cells.
        if (!walker.IsSide(start, 0) || std::ranges::count(walked, start)) continue;
        Line& line = lines.emplace_back();
        Point corner = start;
        size_t way = 0;
        do {
            if (way == 0) walked.push_back(corner);
            corner = {corner.x + ways[way].x, corner.y + ways[way].y};
            const size_t next = walker.NextWay(corner, way);
            // At a bend both sides move out, so their directions are added: the lower right corner
            // of cell {0, 0} with distance 0.1 goes from {0.5, -0.5} to {0.6, -0.6}. Straight on,
            // the sum would double the distance.
            const Vector2 outside = next == way ? OutsideOf(way) : OutsideOf(way) + OutsideOf(next);
            line.push_back(Vector2{float(corner.x) - 0.5f, float(corner.y) - 0.5f} + outside * distance);
            way = next;
        } while (corner != start || way != 0);
        line.insert(line.begin(), line.back());
    }
    return lines;
}

OutlineBuilder::Line OutlineBuilder::MakeRound(const Line& line, float radius, int steps)
{
    Line round;
    for (size_t i = 0; i + 1 < line.size(); ++i) {
        const Vector2 corner = line[i];
        const Vector2 back = Normalised(line[i == 0 ? line.size() - 2 : i - 1] - corner);
        const Vector2 on = Normalised(line[i + 1] - corner);
        if (std::abs(back.x * on.x + back.y * on.y) > 0.1f) {
            round.push_back(corner);
            continue;
        }
        // Very nearly a circle.
        const auto reach = [&](int step) {
            // Halfway this gives 0.25 * 1.2 = 0.3 of the radius, where a circle has 0.293. The
            // bend begins and ends a full radius from the corner, so a radius above half a side
            // makes neighbouring bends overlap. steps must be at least 1.
            const float part = float(step) / float(steps);
            return radius * part * part * (1.4f - 0.4f * part);
        };
        for (int step = 0; step <= steps; ++step)
            round.push_back(corner + back * reach(steps - step) + on * reach(step));
    }
    round.push_back(round.front());
    return round;
}

Mesh OutlineBuilder::CreateLineMesh(const Line& line, float width, float repeats, LineOffset offset)
{
    const float inside = offset == LineOffset::Centered ? 0.5f : offset == LineOffset::Inner ? 1 : 0;
    float length = 0;
    for (size_t i = 1; i < line.size(); ++i) length += Length(line[i] - line[i - 1]);
    // The length is rounded to whole cells, so that with whole repeats the picture meets itself at
    // the seam: a length of 3.8 with 2 repeats gives 8 in all, about 2.1 a cell.
    const float repeatsPerCell = length > 0 ? std::floor(length + 0.5f) * repeats / length : 0;
    Mesh mesh;
    float distance = 0;
    // The line is closed, so its first point also takes the direction of the last piece. Both ends
    // get the same vertices but different uv.
    Vector2 before = InsideOf(line[line.size() - 2], line.back());
    for (size_t i = 0; i < line.size(); ++i) {
        const Vector2 next = i + 1 < line.size() ? InsideOf(line[i], line[i + 1]) : InsideOf(line[0], line[1]);
        const Vector2 across = Normalised(before + next) * width;
        if (i > 0) distance += Length(line[i] - line[i - 1]);
        mesh.vertices.insert(mesh.vertices.end(), {line[i] + across * inside, line[i] - across * (1 - inside)});
        mesh.uv.insert(mesh.uv.end(), {{distance * repeatsPerCell, 0}, {distance * repeatsPerCell, 1}});
        before = next;
        const int first = int(i) * 2;
        if (i > 0)
            mesh.triangles.insert(mesh.triangles.end(), {first - 2, first - 1, first + 1, first - 2, first + 1, first});
    }
    return mesh;
}

// In level strips between all heights at which a line bends. Across a strip, every second space is inside.
Mesh OutlineBuilder::Fill(const std::vector<Line>& lines)
{
    std::vector<float> heights;
    std::vector<Slope> slopes;
    for (const Line& line : lines)
        for (size_t i = 1; i < line.size(); ++i) {
            heights.push_back(line[i].y);
            // Level pieces are left out: they bound a strip but do not cross one, and XAt would
            // divide by zero.
            if (line[i - 1].y < line[i].y) slopes.push_back({line[i - 1], line[i]});
            if (line[i - 1].y > line[i].y) slopes.push_back({line[i], line[i - 1]});
        }
    std::ranges::sort(heights);
    heights.erase(std::ranges::unique(heights).begin(), heights.end());

    Mesh mesh;
    for (size_t i = 1; i < heights.size(); ++i) {
        const float low = heights[i - 1], high = heights[i];
        std::vector<Slope> sides;
        for (const Slope& slope : slopes)
            if (slope.low.y <= low && slope.high.y >= high)
                sides.push_back({{slope.XAt(low), low}, {slope.XAt(high), high}});
        // Ordered by the middle of each side, as two may meet at the top or bottom of a strip.
        // Sides at 0, 1, 2 and 3 give quads from 0 to 1 and from 2 to 3, and the space between
        // stays a hole.
        std::ranges::sort(sides, {}, [](const Slope& side) { return side.low.x + side.high.x; });
        for (size_t side = 1; side < sides.size(); side += 2)
            mesh.AddQuad({sides[side - 1].low, sides[side].low, sides[side].high, sides[side - 1].high});
    }
    const Rectangle bounds = mesh.Bounds();
    for (const Vector2 vertex : mesh.vertices)
        mesh.uv.push_back({(vertex.x - bounds.min.x) / bounds.Size().x, (vertex.y - bounds.min.y) / bounds.Size().y});
    return mesh;
}

}  // namespace quillow
