/// What nodes can be told to do over time.
///     node->runAction(sequence({scaleTo(0.2f, 1), call([this] { open(); })}));
///
/// An action ends exactly on its target; a duration of 0 ends with its first step. Relative moves that run at
/// the same time add up; of those that lead to a place the one started last wins. Durations are in seconds,
/// angles in degrees, clockwise.
#pragma once

#include <functional>
#include <vector>

#include "engine/base/Geometry.h"
#include "engine/scene/Action.h"

namespace engine {

Action* moveTo(float duration, Vec2 position);
Action* moveBy(float duration, Vec2 way);
Action* jumpTo(float duration, Vec2 position, float height, int jumps);
Action* jumpBy(float duration, Vec2 way, float height, int jumps);
Action* scaleTo(float duration, float scale);
Action* scaleTo(float duration, float scaleX, float scaleY);
Action* scaleBy(float duration, float factor);
Action* scaleBy(float duration, float factorX, float factorY);
Action* rotateTo(float duration, float degrees);  ///< the shorter way round
Action* rotateBy(float duration, float degrees);
Action* skewTo(float duration, Vec2 degrees);
Action* tiltTo(float duration, Vec2 degrees);  ///< turns a card over: see Node::setTilt
/// Looks at the node from a camera that circles it: start and way of its angle about the upright axis, and of
/// its height.
Action* orbit(float duration, float angle, float angleWay, float height = 0, float heightWay = 0);
Action* fadeIn(float duration);   ///< to opaque
Action* fadeOut(float duration);  ///< to transparent
Action* fadeTo(float duration, int opacity);
Action* tintTo(float duration, Rgb color);

Action* delay(float duration);
Action* call(std::function<void()> function);
Action* show();
Action* hide();
/// Hides and shows the node so many times; it ends as it began.
Action* blink(float duration, int times);
Action* removeSelf();  ///< from its parent, with clean-up; calls behind it in a sequence still happen
/// Calls with a number that runs from one value to the other: loading bars, rolling digits.
Action* progress(float duration, float from, float to, std::function<void(float)> function);

Action* sequence(std::vector<Action*> actions);
Action* together(std::vector<Action*> actions);  ///< ends with the longest
Action* repeat(Action* action, int times);
Action* repeatForever(Action* action);

// Eases bend the course of any action with a duration, sequences of such among them.
Action* easeSineIn(Action* action);
Action* easeSineOut(Action* action);
Action* easeSineInOut(Action* action);
Action* easeBackIn(Action* action);
Action* easeBackOut(Action* action);
Action* easeBackInOut(Action* action);
Action* easeIn(Action* action, float rate);
Action* easeOut(Action* action, float rate);
Action* easeInOut(Action* action, float rate);

}  // namespace engine
