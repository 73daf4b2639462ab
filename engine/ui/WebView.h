/// Shows a web page in a frame. Here, where no browser can be had, it shows the page's text, to be scrolled.
#pragma once

#include <memory>
#include <string>

#include "engine/ui/ScrollView.h"

namespace engine {

class Text;

class WebView : public ScrollView {
public:
    static WebView* create() { return engine::create<WebView>(); }
    bool init() override;

    /// A page that can't be had leaves the frame empty.
    void loadUrl(const std::string& url);
    void setContentSize(Size size) override;

    /// The readable text of a page: no tags, scripts or styles, and a line for every block. A very long one is cut.
    static std::string readText(const std::string& html);

    const char* getKind() const override { return "web"; }

protected:
    Widget* createFresh() const override { return create(); }

private:
    void layOut();

    Text* mText = nullptr;
    std::shared_ptr<int> mRequest;  // the answers to older ones are dropped
};

}  // namespace engine
