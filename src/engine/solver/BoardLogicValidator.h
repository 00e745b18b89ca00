#pragma once

#include "engine/level/BubbleBoard.h"

#include <string>

namespace vorpex
{

/// A test case for the rules: a board, a move, and the board that must come of it.
class BoardLogicValidator : public IVorpexSerializable
{
public:
    BubbleBoard boardBefore{11, 6};
    BubbleBoard boardAfter{11, 6};
    BoardActionPtr action; // may be empty
    std::string comments;

    BubbleBoard GenerateResultFromBoardBefore() const;
    /// Whether the rules give exactly the expected board, down to every stored value.
    bool Validate() const;

    void SaveData(JsonObject& dictionary) const override;
    void LoadData(const JsonObject& dictionary) override;
};

} // namespace vorpex
