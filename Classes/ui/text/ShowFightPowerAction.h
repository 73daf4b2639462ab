/// Shows how a fight power changes: the old number rolls to the new one, beside an arrow and the difference.
/// It goes by itself.
#pragma once

#include <string>
#include <vector>

#include "engine/scene/Node.h"

namespace engine {
class Text;
}

class ShowFightPowerAction : public engine::Node {
public:
    /// Null when nothing has changed.
    static ShowFightPowerAction* create(int oldPower, int newPower);

    static int getNumLength(int number);  ///< its decimal digits; none for 0

private:
    bool initWithPower(int oldPower, int newPower);
    engine::Node* makeChange(int difference, float height);
    void makeNumbers();
    void roll(float seconds);
    void showResult();

    engine::Node* mNumbers = nullptr;
    std::vector<engine::Text*> mDigits;
    std::string mOld, mNew;  ///< padded to the same length
    float mRolled = 0;
};
