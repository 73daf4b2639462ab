/// Asks how many of something to buy for gold. The caller sends the request.
#pragma once

#include <cstdint>
#include <functional>

#include "ui/kit/PopupLayer.h"

class GeneralBuy : public PopupLayer {
public:
    static constexpr int kNoLimit = -1;
    using Callback = std::function<void(int count)>;

    /// `remaining`: how many may still be bought today. The callback hears of a purchase that the player has
    /// confirmed and can pay.
    static GeneralBuy* create(int remaining, int price, Callback callback) {
        return engine::create<GeneralBuy>(remaining, price, std::move(callback));
    }
    bool init(int remaining, int price, Callback callback);

    void showBuyNum(int count);

private:
    using PopupLayer::init;

    void addOne();
    void addTen();
    bool mayAdd() const;
    void subtract(int step);
    void confirm();
    int64_t getTotal() const { return int64_t{mCount} * mPrice; }

    Callback mCallback;
    int mRemaining = 0;
    int mPrice = 0;
    int mCount = 1;
};
