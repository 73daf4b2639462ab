/// The player's artifacts. Its observers hear when wash stones were spent.
#pragma once

#include "core/Observer.h"
#include "core/Singleton.h"

class ArtifactModel : public Singleton<ArtifactModel>, public Observable {
public:
    /// With false the list of artifacts is left as it is.
    static ArtifactModel* getInstance(bool /*rebuild*/) { return Singleton::getInstance(); }
    virtual ~ArtifactModel() = default;

private:
    friend class Singleton<ArtifactModel>;
    ArtifactModel() = default;
};
