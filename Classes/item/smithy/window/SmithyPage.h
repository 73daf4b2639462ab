/// What the smithy's three pages have in common. Each is a member of the window, and is drawn only when it is
/// shown and stale.
#pragma once

#include <functional>
#include <string>

#include "engine/ui/Widget.h"
#include "item/smithy/SmithyRecords.h"

class LayerSmithy;
namespace engine {
class Armature;
}

class SmithyPage {
public:
    explicit SmithyPage(LayerSmithy& smithy) : mSmithy(smithy) {}
    SmithyPage(const SmithyPage&) = delete;
    SmithyPage& operator=(const SmithyPage&) = delete;

    void show(bool shown);
    void makeStale() { mStale = true; }

protected:
    static constexpr engine::Rgb kEnough{255, 255, 255};
    static constexpr engine::Rgb kLacking{245, 32, 32};

    ~SmithyPage() = default;
    virtual void redraw() = 0;

    /// An icon for each, with "held/needed"; one that is short leads to its sources.
    void showMaterials(engine::Widget* place, const SmithyMaterials& materials);

    /// Plays a movement of the armature of that name over a widget, and removes it at its end.
    engine::Armature* playOver(const char* widget, const std::string& armature, const std::string& movement,
                               std::function<void()> done = nullptr);
    /// Puts the node on the page, where it swells, rises and fades. `risen` is called after the swelling.
    void floatUp(engine::Node* node, engine::Vec2 from, std::function<void()> risen = nullptr,
                 std::function<void()> gone = nullptr);
    /// Takes away what still floats, whatever it would have called; false when there is nothing.
    bool sweepFloating();
    /// The same for the first attribute's gain, so many times over. Without one `gone` is called at once.
    void floatGain(const std::vector<tagAttrParam>& attrs, int times, std::function<void()> gone = nullptr);

    /// Of the piece, which is another one after each advance.
    int getTemplateId() const;

    LayerSmithy& mSmithy;
    engine::Widget* mPanel = nullptr;

private:
    bool mStale = true;
};
