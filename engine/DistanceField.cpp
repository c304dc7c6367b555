/*
 * Turns a letter's coverage into bytes telling how far each pixel lies from the outline: about 127
 * on it, more inside, less outside. Squared distances to the letter and to the ground are spread
 * along columns, then rows, and their roots subtracted. `spread` is the margin on each side and
 * also the distance where bytes reach 0 or 255, so it must be above 0.
 */
#include "engine/DistanceField.h"

#include <algorithm>
#include <cmath>

namespace quillow {

// Replaces each cell of a line by the least (squared distance to a cell + that cell's value).
// The cells are parabolas; only those that are lowest somewhere are kept, in order.
static void SpreadDistances(float* line, int count, int step)
{
    std::vector<float> value(count), start(count + 1);
    std::vector<int> lowest(count);
    for (int i = 0; i < count; ++i) value[i] = line[i * step];
    int last = 0;
    start[0] = -1e9f;
    start[1] = 1e9f;
    for (int i = 1; i < count; ++i) {
        float meeting;
        for (;; --last) {
            const int other = lowest[last];
            // Where both parabolas are equally high: for cells 0 and 1, both of value 0, at (0 + 1
            // - 0 - 0) / 2 = 0.5. If that is not beyond the start of the last one kept, that one
            // is lowest nowhere and is dropped.
            meeting = (value[i] + i * i - value[other] - other * other) / (2.f * (i - other));
            if (meeting > start[last] || last == 0) break;
        }
        lowest[++last] = i;
        start[last] = meeting;
        start[last + 1] = 1e9f;
    }
    for (int i = 0, k = 0; i < count; ++i) {
        while (start[k + 1] < i) ++k;
        const int distance = i - lowest[k];
        line[i * step] = distance * distance + value[lowest[k]];
    }
}

std::vector<uint8_t> DistanceField(const uint8_t* coverage, int width, int height, int pitch, int spread)
{
    const int fullWidth = width + 2 * spread, fullHeight = height + 2 * spread, size = fullWidth * fullHeight;
    // Finite, since the difference of two infinities would spoil the meeting points.
    constexpr float far = 1e6f;
    std::vector<float> toLetter(size, far), toGround(size, 0);
    for (int y = 0; y < height; ++y)
        for (int x = 0; x < width; ++x) {
            const float covered = coverage[y * pitch + x] / 255.f;
            const int i = (y + spread) * fullWidth + x + spread;
            const float past = covered - 0.5f;  // How far the outline lies beyond the pixel's middle.
            // Partly covered pixels start with a fraction: coverage 51 is 0.2, so `past` is -0.3
            // and the letter 0.09 away, squared.
            toLetter[i] = covered == 0 ? far : past < 0 ? past * past : 0;
            toGround[i] = covered == 1 ? far : past > 0 ? past * past : 0;
        }
    for (float* grid : {toLetter.data(), toGround.data()}) {
        for (int x = 0; x < fullWidth; ++x) SpreadDistances(grid + x, fullHeight, fullWidth);
        for (int y = 0; y < fullHeight; ++y) SpreadDistances(grid + y * fullWidth, fullWidth, 1);
    }
    std::vector<uint8_t> field(size);
    for (int i = 0; i < size; ++i) {
        const float inside = std::sqrt(toGround[i]) - std::sqrt(toLetter[i]);
        // With a spread of 4, 2 pixels inside gives 127.5 * 1.5, cut to 191.
        field[i] = uint8_t(std::clamp(127.5f * (1 + inside / spread), 0.f, 255.f));
    }
    return field;
}

}  // namespace quillow
