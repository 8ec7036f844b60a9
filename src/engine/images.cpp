/*
 * Hands out pictures by path and knows their size before any pixel is decoded. The first search
 * reads the header, adds the borders from a table and remembers the result; the pixels come later,
 * when someone calls the image's loader. Images lie in a deque that only grows at its end, so
 * pointers to them stay good while others are added.
 */
#include "engine/images.h"
#include <SDL_image.h>
#include <fstream>
#include <sstream>
#include "engine/files.h"
#include "engine/log.h"
#include "engine/pixels.h"

namespace engine {

// ---- headers

static int bigEndian(const unsigned char* bytes, int count) {
    int number = 0;
    // 01 00 gives 256. Four bytes with the highest bit set give a negative number, which find
    // turns down.
    for (int i = 0; i < count; ++i) number = number << 8 | bytes[i];
    return number;
}

/// A JPEG is a row of segments; the size stands in the one that begins the frame.
static PixelSize jpegSize(std::ifstream& file) {
    unsigned char head[9];
    // Behind the two bytes that mark the file; the caller has already read further.
    file.seekg(2);
    while (file.read(reinterpret_cast<char*>(head), 4) && head[0] == 0xFF) {
        // The three exceptions lie in the same range of markers but hold tables or are reserved,
        // and have no size.
        const bool beginsFrame =
            head[1] >= 0xC0 && head[1] <= 0xCF && head[1] != 0xC4 && head[1] != 0xC8 && head[1] != 0xCC;
        if (beginsFrame && file.read(reinterpret_cast<char*>(head + 4), 5))
            return {bigEndian(head + 7, 2), bigEndian(head + 5, 2)};
        // The length counts its own two bytes, which are already read: a length of 16 leaves 14 to
        // skip.
        file.seekg(bigEndian(head + 2, 2) - 2, std::ios::cur);
    }
    return {};
}

PixelSize headerSize(const std::string& path) {
    std::ifstream file(path, std::ios::binary);
    unsigned char head[24]{};
    file.read(reinterpret_cast<char*>(head), sizeof head);
    if (file && head[0] == 0x89 && head[1] == 'P') return {bigEndian(head + 16, 4), bigEndian(head + 20, 4)};
    if (file && head[0] == 0xFF && head[1] == 0xD8) return jpegSize(file);
    return {};
}

// ---- files

static Pixels decode(const std::string& file) {
    const Pixels read(IMG_Load(file.c_str()), SDL_FreeSurface);
    if (!read) {
        log(file + " is broken and not drawn");
        return nullptr;
    }
    return inOurOrder(read);
}

Image Images::make(int w, int h, std::function<Pixels()> load) { return {w, h, {}, std::move(load), ++lastId_}; }

Image* Images::find(std::string_view path) {
    // So "/a.png" and "a.png" share one entry, and the table of borders is asked in the same form.
    if (path.starts_with('/')) path.remove_prefix(1);
    if (const auto known = known_.find(path); known != known_.end()) return known->second;
    const std::string file = files_.find(path);
    // A missing file is not remembered and is looked for again next time. One that is no picture
    // is remembered as none, and logged once.
    if (file.empty()) return nullptr;
    constexpr int most = 8192;
    const PixelSize size = headerSize(file);
    Image* image = nullptr;
    if (size.w > 0 && size.h > 0 && size.w <= most && size.h <= most)
        image = &images_.emplace_back(make(size.w, size.h, [file] { return decode(file); }));
    else log(file + " is no picture or too large, it is not drawn");
    if (const auto found = borders().find(path); image && found != borders().end()) image->borders = found->second;
    return known_[std::string(path)] = image;
}

/// A line is the path of a picture and how wide its border is on all sides.
const std::map<std::string, Insets, std::less<>>& Images::borders() {
    if (borders_) return *borders_;
    // Set before reading, so a missing table counts as an empty one and is not read again.
    borders_.emplace();
    std::istringstream lines(files_.read("slices.tsv").value_or(""));
    float width = 0;
    // A path ends at the tab, and the line break behind the number is skipped before the next
    // path. The first line without a number ends the reading; those before it count.
    for (std::string path; std::getline(lines, path, '\t') && lines >> width >> std::ws;)
        (*borders_)[path] = {width, width, width, width};
    return *borders_;
}

// ---- copies

Image& Images::grey(Image& image) {
    // The copy loads its source anew whenever its own pixels are needed, so the source must stay
    // where it is for as long as the copy is used.
    if (!image.grey)
        image.grey = &images_.emplace_back(make(image.w, image.h, [&image] { return greyed(image.load()); }));
    return *image.grey;
}

Image& Images::blurred(Image& image) {
    if (!image.blurred)
        image.blurred =
            &images_.emplace_back(make(image.w, image.h, [&image] { return engine::blurred(image.load()); }));
    return *image.blurred;
}

}  // namespace engine
