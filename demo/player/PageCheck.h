/// Whether a page that stood open while an answer was lost reads like the same page entered afresh.
///
///     PageCheck check(*this);  // on the page, whatever has happened to it
///     backToCity();
///     check.compare();
#pragma once

#include <functional>
#include <map>
#include <string>
#include <vector>

#include "player/Tour.h"

class PageCheck {
public:
    /// Reads what stands on the stage, once it has come to rest. A page is what an `AccountView` has made; popups over
    /// it tell of something that has happened, and are left out.
    explicit PageCheck(Tour& tour);

    /// Starts the game anew, as the same role, enters the pages there and throws `Tour::Failure` where one reads
    /// differently. What changes by itself, such as a countdown, may; so may what is different at every entry.
    void compare();

private:
    using Words = std::map<std::string, std::string>;  // by their place on the page
    struct Page {
        std::string name;
        std::function<engine::Node*()> make;
        std::vector<int> place;  ///< where the player stood in it
        Words words;
    };

    void rest();
    Words read(const engine::Node& page);
    Words enter(const Page& page);

    Tour& mTour;
    std::string mRole;  ///< he and his world while they were read
    std::vector<Page> mPages;
};
