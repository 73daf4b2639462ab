/*
 * Checks the affection rules without opening a screen: the map board, the finger game, bonus
 * percentages, hero order and sparse server replies. The board and finger tests stand alone. Those
 * built on LoveModelTest call start() first and then hand JSON straight to the parse methods.
 * LoveModel and MainModel are shared instances, so what one reply leaves there is what the next
 * step reads.
 */
#include "affection/LoveModel.h"
#include "affection/LoveRules.h"
#include "core/JsonRead.h"
#include "core/MainModel.h"
#include "support/InCity.h"

namespace {

using LoveModelTest = InCity;

Json::Value data(std::string_view text) {
    Json::Value root;
    EXPECT_TRUE(json::parse(text, root));
    return root;
}

TreasureBoard boardWithHeroOn(int cell) {
    std::vector<PLAY_MAP_NODE_INFO> cells(TreasureBoard::kCells, {PLAY_MAP_NODE_INFO::kWalked, 0});
    cells[cell].event = PLAY_MAP_NODE_INFO::kHero;
    TreasureBoard board;
    board.setCells(cells);
    return board;
}

TEST(TreasureBoardTest, UncoversNeighboursButNotAroundTheEdge) {
    const std::pair<int, std::vector<int>> cases[] = {
        {0, {1, 7}}, {6, {5, 13}}, {7, {0, 8, 14}}, {24, {17, 23, 25, 31}}, {48, {41, 47}}};
    // The board is seven cells wide, so cell 6 ends the first row and cell 7 begins the second:
    // neighbours by number, yet neither may uncover the other.
    for (const auto& [hero, neighbours] : cases) {
        TreasureBoard board = boardWithHeroOn(hero);
        board.CalculationAdjacent();
        std::vector<int> open;
        for (int cell = 0; cell < TreasureBoard::kCells; ++cell)
            if (board.findCell(cell)->flg) open.push_back(cell);
        EXPECT_EQ(open, neighbours) << hero;
    }
}

TEST(LoveRulesTest, TheHerosHandFitsTheOutcome) {
    EXPECT_EQ(love::getHeroHand(FINGER_SCISSORS, FINGER_WIN), FINGER_PAPER);
    EXPECT_EQ(love::getHeroHand(FINGER_SCISSORS, FINGER_LOSS), FINGER_ROCK);
    EXPECT_EQ(love::getHeroHand(FINGER_PAPER, FINGER_WIN), FINGER_ROCK);
    EXPECT_EQ(love::getHeroHand(FINGER_ROCK, FINGER_DRAW), FINGER_ROCK);
}

TEST_F(LoveModelTest, WholePercentsStayWhole) {
    start();
    for (int level = 1; level <= 15; ++level) {
        EXPECT_EQ(love::getBonusValue(2, 300 + level), level);
        EXPECT_EQ(love::getBonusStep(2, 300 + level), 1) << level;
    }
}

TEST_F(LoveModelTest, NewHeroesComeFirstThenHigherLevelsAndStrangersLast) {
    start();
    LoveModel* model = LoveModel::getInstance();
    model->parseHeroListInfoData(data(R"({"newPet":[41004,41005,41006,0],"heroList":[
        {"petId":999,"level":0},{"petId":41002,"level":0},{"petId":41001,"level":9},
        {"petId":41006,"level":1},{"petId":41005,"level":2},{"petId":41004,"level":1}]})"));
    // The heroes named in newPet lead, 41005 by its level 2. 41004 and 41006 tie at level 1, and
    // 41004 comes first although the reply lists it later.
    std::vector<int> order;
    for (const LOVE_HERO_INFO& hero : model->getHeroes())
        order.push_back(hero.petId);
    EXPECT_EQ(order, (std::vector<int>{41005, 41004, 41006, 41001, 41002, 999}));
}

TEST_F(LoveModelTest, RepliesThatSayLessChangeNoMoreThanTheyShould) {
    start({"set?gold=80"});
    LoveModel* model = LoveModel::getInstance();
    LoveModel::Treasure& game = model->getTreasure();
    game.mapCells = boardWithHeroOn(24);
    model->parseHeroChooseMapEvent(data(R"({"playStep":4})"));
    // The reply held no coordinates, so this move must leave the hero on 24 instead of sending him
    // to cell 0.
    game.mapCells.moveStep(game.eventCoords);
    EXPECT_EQ(game.mapCells.getHeroCell(), 24);
    EXPECT_EQ(game.mapCells.findCell(0)->event, PLAY_MAP_NODE_INFO::kWalked);

    model->parseResetAttribute(data("{}"));
    EXPECT_EQ(MainModel::getInstance()->getMainParam().gold, 30) << "the price is taken all the same";
}

}  // namespace
