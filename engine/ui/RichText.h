/// Words in several colours and sizes, with other nodes among them, that flow into lines. Given a width of its
/// own it wraps; else it is as wide as its longest line.
#pragma once

#include "engine/ui/Widget.h"

namespace engine {

class RichText : public Widget {
public:
    RichText();
    ~RichText() override;
    static RichText* create() { return engine::create<RichText>(); }

    void pushText(const std::string& text, Rgb color, float fontSize);
    void pushNode(Node* node);  ///< flows with the words, in its own size
    void pushNewLine();
    void removeAllElements();
    int getElementCount() const;
    std::string getWords() const;  ///< of all its texts, without their looks

    void setVerticalSpace(float points);  ///< between two lines
    /// The box to write in, from its upper left. Width 0: no wrapping; height 0: as high as it needs.
    void setContentSize(Size box) override;
    float getTextHeight() const { return mTextHeight; }  ///< of all lines, whatever the box

    void draw(Renderer& renderer, const Transform& world, Tint tint) override;
    const char* getKind() const override { return "rich"; }

protected:
    Widget* createFresh() const override { return create(); }
    void copyFrom(const Widget& other) override;

private:
    struct Element;
    struct Word;
    struct Piece;
    struct Line;

    void push(Element element);
    std::vector<Word> gatherWords() const;
    void flow();

    std::vector<Element> mElements;
    std::vector<Piece> mPieces;  // what is drawn, line by line
    Size mBox;
    float mSpace = 0;
    float mTextHeight = 0;
};

}  // namespace engine
