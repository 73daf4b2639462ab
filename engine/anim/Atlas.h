/// Says where on its pages the pictures of a skeleton lie. Read from a text file; knows nothing of drawing.
///
/// The text has one block a page, blocks apart by an empty line: the page's file name, its properties
/// ("size: 512,512"), then each picture's name followed by its own, indented properties ("rotate: false",
/// "xy: 2, 2", "size: 30, 40", "orig: 34, 44", "offset: 2, 2"). A rotated picture lies on the page turned by
/// 90° counter-clockwise; its sizes are those it has upright. What was trimmed of a picture is the difference
/// between "orig" and "size"; "offset" counts from the lower left.
#pragma once

#include <optional>
#include <string>
#include <unordered_map>
#include <vector>

namespace engine {

struct Attachment;

class Atlas {
public:
    struct Page {
        std::string file;
        int width = 0, height = 0;
    };

    /// Reads the file; the pages then carry its folder. Nothing when it is missing or names no page.
    static std::optional<Atlas> load(const std::string& path);
    /// A picture without a place on its page counts as missing. Nothing when there is no page at all.
    static std::optional<Atlas> parse(const std::string& text);

    const std::vector<Page>& getPages() const { return mPages; }

    /// Fills in the page and the texture coordinates, and a region's corners. False when there is no picture
    /// of the attachment's path.
    bool place(Attachment& attachment) const;

private:
    struct Region {
        int page = 0;
        bool rotated = false;
        int x = 0, y = 0, width = 0, height = 0;
        int originalWidth = 0, originalHeight = 0, offsetX = 0, offsetY = 0;
    };

    bool isSound(const Region& region) const;

    std::vector<Page> mPages;
    std::unordered_map<std::string, Region> mRegions;
};

}  // namespace engine
