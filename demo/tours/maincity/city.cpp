/*
 * Drags the city both ways, pictures its middle, east and west, and enters the market.
 */
#include "player/Tour.h"

TOUR(city, streets) {
    start();
    expect("b7_title");
    picture("middle", 2);
    dragBy("Floor_1", {-600, 0});
    picture("east", 2);
    // The first drag only undoes the one to the east; the second reaches the west.
    dragBy("Floor_1", {600, 0});
    dragBy("Floor_1", {600, 0});
    picture("west", 2);
    enterBuilding(BUILDING_MARKET);
    backToCity();
}
