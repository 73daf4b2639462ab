/// Shows a web page in a frame. Here, where no browser can be had, it shows the page's text, to be scrolled.
#pragma once

#include <memory>
#include <string>
#include <vector>

#include "engine/ui/ScrollView.h"

namespace engine {

class WebView : public ScrollView {
public:
    static WebView* create() { return engine::create<WebView>(); }
    bool init() override;

    /// A page that can't be had leaves the frame empty.
    void loadUrl(const std::string& url);
    void setContentSize(Size size) override;

    /// A page's readable text: no tags, scripts or styles, and a line for every block. A very long one is cut.
    struct Line {
        std::string text;
        int heading = 0;  ///< 1 for the page's own, 2 for a part's; 0: it is none
        bool operator==(const Line&) const = default;
    };
    static std::vector<Line> read(const std::string& html);

    const char* getKind() const override { return "web"; }

protected:
    Widget* createFresh() const override { return create(); }

private:
    void layOut();

    std::vector<Line> mLines;
    std::shared_ptr<int> mRequest;  // the answers to older ones are dropped
};

}  // namespace engine
