/// Screens and windows that show the player's account. Whenever it was loaded anew and has changed, they are made anew,
/// where the player stood in them.
#pragma once

#include <functional>
#include <vector>

#include "core/net/GameServerListener.h"
#include "engine/scene/Node.h"

/// For a screen or window with several places: which tab, hero or floor the player has before him.
class HasPlaces {
public:
    virtual ~HasPlaces() = default;
    /// In numbers that outlive the screen, such as ids.
    virtual std::vector<int> getPlace() const = 0;
    /// Of another of its kind, right after this one was made and added.
    virtual void goTo(const std::vector<int>& place) = 0;
};

/// The unseen child by which a view is made anew.
class AccountView : public engine::Node, private GameServerListener {
public:
    /// It is called again when the view that it has made is long gone, and so keeps no pointers.
    using Make = std::function<Node*()>;

    /// Adds what `make` gives to the parent, and returns it; null when that is nothing.
    static Node* show(Node* parent, Make make, int zOrder = 0);

    bool init(Make make);

    const Make& getMake() const { return mMake; }

private:
    using Node::init;

    void makeAnew();

    Make mMake;
};
