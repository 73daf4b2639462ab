/// Where the chosen artifact stands: grey among its gems while it sleeps, afloat in its light once it is awake.
#pragma once

#include <string>

namespace engine {
class Picture;
class Widget;
}  // namespace engine
struct ArtifactParam;

class ArtifactStage {
public:
    /// The window shows at most so many artifacts, and so many conditions and attributes of each.
    static constexpr int kMost = 5;
    static std::string getPicturePath(int order);
    static std::string getGemPath(int order);

    /// `window` holds "Pnl_Born" and "Img_Name", and outlives the stage.
    void initUI(engine::Widget* window);
    void show(const ArtifactParam& artifact);

private:
    engine::Widget* getGemSlot(int order, int gem) const;
    void showGems(const ArtifactParam& artifact);
    void doArtifactAni(const ArtifactParam& artifact);

    engine::Widget* mBorn = nullptr;
    engine::Picture* mName = nullptr;
    engine::Picture* mPicture = nullptr;
};
