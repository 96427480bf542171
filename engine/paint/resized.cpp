/*
 * Makes resized copies of pictures in the background and keeps them by page, part and target size.
 * get() notes a request the first time, starts the work when it comes again in a later frame, and
 * hands out the result once it is done; until then it returns an entry without pixels. The
 * resizing mixes source rows first and columns second, with shares that fall off evenly with
 * distance. nextFrame() must be called once a frame, since both the start of work and the dropping
 * of old entries count by it.
 */
#include "engine/paint/resized.h"

#include <algorithm>
#include <cmath>

namespace engine {

namespace {

constexpr int keptFrames = 120;

using Four = float __attribute__((vector_size(16)));
using Bytes = uint8_t __attribute__((vector_size(4)));

Four unpacked(uint32_t pixel) {
    Bytes bytes;
    __builtin_memcpy(&bytes, &pixel, 4);
    return __builtin_convertvector(bytes, Four);
}
// Conversion cuts the fraction off, so 0.5 is added to round: 254.6 becomes 255.
uint32_t packed(Four value) {
    const Bytes bytes = __builtin_convertvector(value + 0.5f, Bytes);
    uint32_t pixel;
    __builtin_memcpy(&pixel, &bytes, 4);
    return pixel;
}

// Which pixels of a row make one of the resized row, and by how much.
struct Mix {
    int first;
    std::vector<float> shares;
};
std::vector<Mix> mixes(int from, int length, int to, int low, int high) {  // `low` to `high`: where there are pixels
    const bool mirrored = to < 0;
    const int count = std::abs(to);
    const float step = float(length) / float(count), reach = std::max(step, 1.f);
    std::vector<Mix> all;
    for (int i = 0; i < count; ++i) {
        const float middle = float(from) + (float(mirrored ? count - 1 - i : i) + 0.5f) * step - 0.5f;
        const int first = std::clamp(int(std::ceil(middle - reach)), low, high - 1);
        const int last = std::clamp(int(std::floor(middle + reach)), first, high - 1);
        Mix mix{first, {}};
        float sum = 0;
        for (int at = first; at <= last; ++at) {
            // The lower bound keeps the sum above zero when clamping leaves only pixels at or
            // beyond the reach.
            mix.shares.push_back(std::max(reach - std::abs(float(at) - middle), 1e-6f));
            sum += mix.shares.back();
        }
        for (float& share : mix.shares) share /= sum;
        all.push_back(std::move(mix));
    }
    return all;
}

// The page must be full by now, as its pixels are read without asking ready(). toWidth must not be
// 0, because the first and last column are looked at below.
std::unique_ptr<const Pixels> resize(const Patch& picture, const Resized::Wanted& wanted) {
    const auto columns = mixes(wanted.x, wanted.width, wanted.toWidth, picture.x, picture.x + picture.width);
    const auto rows = mixes(wanted.y, wanted.height, wanted.toHeight, picture.y, picture.y + picture.height);
    auto out = std::make_unique<Pixels>(int(columns.size()), int(rows.size()));
    std::vector<Four> row(size_t(picture.width));  // the sources of one row, mixed downward
    for (int y = 0; y < out->height; ++y) {
        const Mix& down = rows[size_t(y)];
        // Mirrored columns run from right to left, so either end may be the leftmost. Only source
        // columns that some target needs are mixed.
        const int from = columns.front().first, to = columns.back().first;
        const int left = std::min(from, to);
        const int right = std::max(from + int(columns.front().shares.size()), to + int(columns.back().shares.size()));
        for (int x = left; x < right; ++x) {
            Four sum{};
            for (size_t i = 0; i < down.shares.size(); ++i)
                sum += unpacked(picture.page->row(down.first + int(i))[x]) * down.shares[i];
            row[size_t(x - picture.x)] = sum;
        }
        uint32_t* const target = out->row(y);
        for (int x = 0; x < out->width; ++x) {
            const Mix& across = columns[size_t(x)];
            Four sum{};
            for (size_t i = 0; i < across.shares.size(); ++i)
                sum += row[size_t(across.first - picture.x) + i] * across.shares[i];
            target[x] = packed(sum);
        }
    }
    return out;
}

}  // namespace

size_t Resized::Hash::operator()(const std::pair<const Pixels*, Key>& key) const {
    size_t hash = std::hash<const Pixels*>()(key.first);
    for (int number : key.second) hash = hash * 1'000'003 ^ size_t(number);
    return hash;
}

struct Resized::Work {
    Made made;
    Ahead ahead;
    // The job writes into `made` through `this`, so a Work must stay at its address.
    Work(const Patch& picture, const Wanted& wanted) : ahead([this, picture, wanted] {
        made.pixels = resize(picture, wanted);
        made.opaque = std::ranges::all_of(made.pixels->data, [](uint32_t pixel) { return pixel >> 24 == 255; });
    }) {}
};

const Resized::Made& Resized::get(const Patch& picture, const Wanted& w) {
    static const Made none;
    const auto [found, fresh] =
        m_kept.try_emplace({picture.page.get(), {w.x, w.y, w.width, w.height, w.toWidth, w.toHeight}});
    Kept& kept = found->second;
    // The frame of the first request is only noted. A size asked for in one frame alone, as during
    // a zoom, starts no work.
    if (fresh) kept = {picture.page, {}, m_frame, m_frame};
    kept.lastSeen = m_frame;
    if (!kept.work && kept.firstSeen != m_frame) {
        kept.work = std::make_shared<Work>(picture, w);
        // This pointer to `ahead` shares ownership of the whole Work, so the job's target lives on
        // even if nextFrame() drops the entry meanwhile.
        Ahead::begin(std::shared_ptr<Ahead>(kept.work, &kept.work->ahead));
    }
    // `made` may be read only after done(), since the job writes it until then. The reference
    // holds until nextFrame() drops the entry.
    return kept.work && kept.work->ahead.done() ? kept.work->made : none;
}

void Resized::nextFrame() {
    // At frame 240, entries last asked for before frame 120 go; so an unused one stays for 121 to
    // 240 frames.
    if (++m_frame % keptFrames == 0)
        std::erase_if(m_kept, [this](const auto& one) { return one.second.lastSeen < m_frame - keptFrames; });
}

}  // namespace engine
