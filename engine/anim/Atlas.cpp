/*
 * Turns the text of an atlas into pages and regions, and works out from them where a skeleton's
 * attachments lie. parse goes line by line and remembers the page and picture it is in; load adds
 * the file's folder to the page names. place looks a region up by the attachment's path, builds
 * the corners if its kind is Region, and turns coordinates within the picture into coordinates on
 * the page.
 */
#include "engine/anim/Atlas.h"

#include <cmath>
#include <cstdlib>
#include <sstream>

#include "engine/anim/SkeletonData.h"
#include "engine/base/Geometry.h"
#include "engine/system/Files.h"

namespace engine {

namespace {

std::string trim(const std::string& text) {
    // \r is among them because getline leaves it at the end of lines that close with \r\n.
    const char* blanks = " \t\r";
    size_t first = text.find_first_not_of(blanks);
    if (first == std::string::npos) return "";
    return text.substr(first, text.find_last_not_of(blanks) - first + 1);
}

/// A line "key: value, value".
struct Property {
    std::string key;
    std::string text;

    // Wants a colon in the line; parse looks for one first.
    explicit Property(const std::string& line) {
        size_t colon = line.find(':');
        key = trim(line.substr(0, colon));
        text = trim(line.substr(colon + 1));
    }
    void read(int& first, int& second) const {
        size_t comma = text.find(',');
        first = std::atoi(text.c_str());
        second = comma == std::string::npos ? 0 : std::atoi(text.c_str() + comma + 1);
    }
};

}  // namespace

std::optional<Atlas> Atlas::load(const std::string& path) {
    auto text = Files::read(path);
    auto atlas = text ? parse(*text) : std::nullopt;
    if (!atlas) return std::nullopt;
    // Without a slash rfind gives npos, and npos + 1 is 0, so nothing is put in front.
    for (Page& page : atlas->mPages)
        page.file = path.substr(0, path.rfind('/') + 1) + page.file;
    return atlas;
}

std::optional<Atlas> Atlas::parse(const std::string& text) {
    Atlas atlas;
    std::istringstream lines(text);
    std::string line, name;
    Region region;
    bool inPage = false;

    // A picture's properties follow its name, so it is done when the next name, an empty line or
    // the end of the text comes.
    auto finishRegion = [&] {
        // Of several pictures of one name the first one counts.
        if (!name.empty() && atlas.isSound(region)) atlas.mRegions.emplace(name, region);
        name.clear();
    };

    while (std::getline(lines, line)) {
        bool isProperty = line.find(':') != std::string::npos;
        if (trim(line).empty()) {
            finishRegion();
            inPage = false;
        } else if (!inPage) {
            atlas.mPages.push_back({trim(line)});
            inPage = true;
        } else if (!isProperty) {
            finishRegion();
            name = trim(line);
            region = {};
            region.page = static_cast<int>(atlas.mPages.size()) - 1;
        } else {
            Property property(line);
            // Without a picture's name so far, the property is the page's own; "size" can stand in
            // both places.
            if (name.empty()) {
                Page& page = atlas.mPages.back();
                if (property.key == "size") property.read(page.width, page.height);
            } else if (property.key == "rotate") {
                region.rotated = property.text == "true";
            } else if (property.key == "xy") {
                property.read(region.x, region.y);
            } else if (property.key == "size") {
                property.read(region.width, region.height);
            } else if (property.key == "orig") {
                property.read(region.originalWidth, region.originalHeight);
            } else if (property.key == "offset") {
                property.read(region.offsetX, region.offsetY);
            }
        }
    }
    finishRegion();
    if (atlas.mPages.empty()) return std::nullopt;
    return atlas;
}

bool Atlas::isSound(const Region& region) const {
    const Page& page = mPages[region.page];
    // A turned picture swaps its sides: 30 by 40 at x 480 ends at 520, too far for a page of 512.
    // 64 bits keep the sums from overflowing. What passes has a page larger than 0, so place can
    // divide by its sizes.
    int64_t across = region.rotated ? region.height : region.width;
    int64_t down = region.rotated ? region.width : region.height;
    return region.width > 0 && region.height > 0 && region.x >= 0 && region.y >= 0 &&
           region.x + across <= page.width && region.y + down <= page.height;
}

bool Atlas::place(Attachment& attachment) const {
    auto found = mRegions.find(attachment.path);
    if (found == mRegions.end()) return false;
    const Region& region = found->second;
    const Page& page = mPages[region.page];
    attachment.page = region.page;

    if (attachment.kind == Attachment::Kind::Region) {
        // The picture's own size stands for that of the untrimmed one; only what was kept is drawn.
        float fullWidth = region.originalWidth > 0 ? region.originalWidth : region.width;
        float fullHeight = region.originalHeight > 0 ? region.originalHeight : region.height;
        // Corners count from the middle of the untrimmed picture. With a width and "orig" of 34, a
        // "size" of 30, an "offset" of 2 and scale 1, left is 2 - 17 = -15 and right is 15.
        float left = attachment.width * (region.offsetX / fullWidth - 0.5f) * attachment.scaleX;
        float bottom = attachment.height * (region.offsetY / fullHeight - 0.5f) * attachment.scaleY;
        float right = left + attachment.width * region.width / fullWidth * attachment.scaleX;
        float top = bottom + attachment.height * region.height / fullHeight * attachment.scaleY;
        float angle = radians(attachment.rotation);
        float cosine = std::cos(angle), sine = std::sin(angle);
        attachment.vertices.clear();
        // This order has to match regionUVs and triangles below: lower left, upper left, upper
        // right, lower right, with v counting down from the top.
        for (auto [x, y] : {std::pair{left, bottom}, {left, top}, {right, top}, {right, bottom}}) {
            attachment.vertices.push_back(attachment.x + x * cosine - y * sine);
            attachment.vertices.push_back(attachment.y + x * sine + y * cosine);
        }
        attachment.regionUVs = {0, 1, 0, 0, 1, 0, 1, 1};
        attachment.triangles = {0, 1, 2, 2, 3, 0};
    }

    attachment.uvs.resize(attachment.regionUVs.size());
    for (size_t i = 0; i + 1 < attachment.regionUVs.size(); i += 2) {
        float u = attachment.regionUVs[i], v = attachment.regionUVs[i + 1];
        // On a turned picture v runs across the page and u runs up it. For 30 by 40 at (2, 2) the
        // upper left corner, u and v 0, lies at (2, 32).
        float x = region.x + (region.rotated ? v * region.height : u * region.width);
        float y = region.y + (region.rotated ? (1 - u) * region.width : v * region.height);
        attachment.uvs[i] = x / page.width;
        attachment.uvs[i + 1] = y / page.height;
    }
    return true;
}

}  // namespace engine
