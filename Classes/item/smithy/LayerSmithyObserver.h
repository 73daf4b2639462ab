/// A screen that can be told that the smithy, which it has opened, was closed.
#pragma once

class LayerSmithyObserver {
public:
    virtual void onLayerSmithyClose() = 0;

protected:
    ~LayerSmithyObserver() = default;
};
