#include "engine/text/DistanceField.h"

#include <algorithm>
#include <cmath>

namespace quillow {

namespace {

// Replaces each cell of a line by the least (squared distance to a cell + that cell's value).
// The cells are parabolas; only those that are lowest somewhere are kept, in order.
class LineSpreader {
public:
    explicit LineSpreader(int longest) : lowest(longest) {}

    void Spread(float* line, int count, int step)
    {
        int last = -1;
        for (int i = 0; i < count; ++i) {
            const float value = line[i * step];
            if (value >= unreached) continue;
            const float height = value + float(i * i);
            float start = -unreached;
            for (; last >= 0; --last) {
                start = (height - lowest[last].height) / float(2 * (i - lowest[last].cell));
                if (start > lowest[last].start) break;
                start = -unreached;
            }
            lowest[++last] = {i, height, start};
        }
        if (last < 0) return;
        for (int i = 0, k = 0; i < count; ++i) {
            while (k < last && lowest[k + 1].start < float(i)) ++k;
            const int cell = lowest[k].cell;
            line[i * step] = lowest[k].height + float(i * (i - 2 * cell));
        }
    }

    static constexpr float unreached = 1e6f;

private:
    struct Parabola {
        int cell;
        float height;  // At the start of the line.
        float start;   // From where on it is the lowest.
    };
    std::vector<Parabola> lowest;
};

}  // namespace

std::vector<uint8_t> DistanceField(const uint8_t* coverage, int width, int height, int pitch, int spread)
{
    const int fullWidth = width + 2 * spread, fullHeight = height + 2 * spread, size = fullWidth * fullHeight;
    constexpr float far = LineSpreader::unreached;
    std::vector<float> toLetter(size, far), toGround(size, 0);
    for (int y = 0; y < height; ++y)
        for (int x = 0; x < width; ++x) {
            const float covered = coverage[y * pitch + x] / 255.f;
            const int i = (y + spread) * fullWidth + x + spread;
            const float past = covered - 0.5f;  // How far the outline lies beyond the pixel's middle.
            toLetter[i] = covered == 0 ? far : past < 0 ? past * past : 0;
            toGround[i] = covered == 1 ? far : past > 0 ? past * past : 0;
        }
    LineSpreader spreader(std::max(fullWidth, fullHeight));
    const auto spreadAll = [&](std::vector<float>& grid, int margin) {
        float* start = &grid[margin * fullWidth + margin];
        const int columns = fullWidth - 2 * margin, rows = fullHeight - 2 * margin;
        for (int x = 0; x < columns; ++x) spreader.Spread(start + x, rows, fullWidth);
        for (int y = 0; y < rows; ++y) spreader.Spread(start + y * fullWidth, columns, 1);
    };
    spreadAll(toLetter, 0);
    spreadAll(toGround, spread - 1);  // The nearest ground is at most one pixel outside of the letter.
    std::vector<uint8_t> field(size);
    for (int i = 0; i < size; ++i) {
        const float inside = std::sqrt(toGround[i]) - std::sqrt(toLetter[i]);
        field[i] = uint8_t(std::clamp(127.5f * (1 + inside / spread), 0.f, 255.f));
    }
    return field;
}

}  // namespace quillow
