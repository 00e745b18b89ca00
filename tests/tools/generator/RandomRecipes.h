/*
 * Turns a seed into a random recipe and a start board, runs the one on the other and tells in
 * words what is wrong with the result. The constructor first collects the keys of the known phases
 * and writes placement definitions and segments whose keys join them. RunCase then draws from
 * these keys, checks the board with FaultOf and now and then sends it through analysis, starting
 * bubbles and storage. All draws of a case come from its seed, so the seed in a report is enough
 * to repeat it.
 */
#pragma once

#include "platform/base/Format.h"
#include "support/TemporaryDesignRoot.h"
#include "tools/analysis/BubbleBoardAnalyzer.h"
#include "tools/analysis/BubbleBoardQuickAnalyzer.h"
#include "tools/files/DesignFiles.h"
#include "tools/generator/PatternPlacement.h"
#include "tools/generator/Recipes.h"
#include "tools/generator/StartingBubbles.h"

namespace vorpex
{

/// Throws random phase lists, settings and boards at the generator. The recipes' segments and placement
/// definitions lie in a design root of its own. Any thread may run cases.
class RandomRecipes
{
public:
    RandomRecipes()
    {
        // A fixed seed, so that the keys and files are the same each time and a reported case can
        // be run again.
        Random random(0);
        std::string problem;
        for (const PhaseGroup& group : GeneratorPhases::phaseGroups())
            for (const auto& child : group.children)
                for (const PhasePtr& phase : PhasesOf(child))
                    keys.push_back(phase->key);
        // Each of the six window values is used by two definitions. The file is written before its
        // key joins the list.
        for (int i = 0; i < 12; ++i) {
            const std::string name = Format("file_{0}", i);
            DesignFiles::SavePlacementDefinition(root.FileIn(DesignFolder::PlacementDefinitions, name),
                                                 RandomDefinition(random), problem);
            keys.push_back(Format("SpecialObstaclesPlacement_{0}_{1}_{2}", RandomType(random),
                                  static_cast<PlacementWindow>(i % 6), name));
        }
        // The recipe of a segment is drawn before its own keys are added. So inner can't contain
        // itself or outer, while outer may contain inner, and segments never call each other
        // without end.
        for (const std::string name : {"inner", "outer"}) {
            DesignFiles::SaveLevel(root.FileIn(DesignFolder::Segments, name), RandomBoard(random, 11),
                                   SaveDataToJson(RandomRecipe(random)), problem);
            keys.push_back("ApplySegmentPhases_" + name);
            keys.push_back("ApplySegmentOnly_" + name);
        }
    }

    const std::vector<std::string>& Keys() const { return keys; }

    /// Empty, full, of one row, and random.
    static std::vector<BubbleBoard> StartBoards(Random& random, int numCols = 11)
    {
        std::vector<BubbleBoard> boards;
        // With 0 rows the last row is -1, which leaves the board empty.
        for (const int numRows : {0, 14, 1})
            boards.push_back(FullRows(numRows, numCols));
        boards.push_back(RandomBoard(random, numCols));
        return boards;
    }

    /// What is wrong with a generated board; empty when nothing is.
    static std::string FaultOf(const BubbleBoard& board, const GeneratorParams& recipe)
    {
        for (const BubblePtr& bubble : board.GetAllBubbles()) {
            // The position a bubble holds must lead back to the same object. This finds bubbles
            // outside the board, bubbles moved without their position, and two bubbles that claim
            // one cell.
            if (!board.IsValid(bubble->position) || board.GetBubbleAt(bubble->position) != bubble)
                return Format("a bubble is lost at {0}", bubble->position);
            if (bubble->position.row > recipe.maxHeight)
                return Format("a bubble lies too low, at {0}", bubble->position);
            // True for every index outside 0 to 7, negative ones included, since these have higher
            // bits set.
            if (const BubbleBasic* basic = bubble->AsBasic(); basic && (basic->colorIndex & ~7))
                return Format("a bubble has the colour {0}", basic->colorIndex);
        }
        return {};
    }

    /// One random phase list; some of the boards are also played and stored. Answers like FaultOf.
    std::string RunCase(std::uint64_t seed) const
    {
        Random random(seed);
        const GeneratorParams recipe = RandomRecipe(random);
        // One case in ten has a narrow board of 1 to 10 columns; the upper end of Range is not
        // drawn.
        const int numCols = random.Range(0, 10) == 0 ? random.Range(1, 11) : 11;
        // All four boards are made although one is used, so the later draws don't depend on which
        // one the seed picks.
        BubbleBoard board = After(recipe, std::move(StartBoards(random, numCols)[seed % 4]), seed);
        std::string fault = FaultOf(board, recipe);
        // The answer is ignored: the call only has to cope with whatever board has come out.
        BubbleBoardQuickAnalyzer::DoesLevelPass(board, {});
        // About one good board in 200 takes these slower steps.
        if (fault.empty() && random.Range(0, 200) == 0) {
            // The generation inside After has ended with that call, so this part needs one of its
            // own.
            const SeededGeneration seeded(recipe, seed);
            BubbleBoardAnalyzer::PerformAnalysis(board, 10)->ToString();
            StartingBubbles::SetStartingBubbles(board);
            // The text is read back for its problem alone, which lands in fault and is then
            // reported like the others.
            DesignFiles::ReadLevelText(SaveDataToJson(board), "its text", fault);
        }
        return fault.empty() ? fault : Format("seed {0}: {1}\n{2}", seed, fault, SaveDataToJson(recipe));
    }

private:
    // Gives single phases and subgroups the same form, so that the constructor can walk both with
    // one loop.
    static PhaseList PhasesOf(const std::variant<PhasePtr, PhaseSubGroup>& child)
    {
        const PhasePtr* phase = std::get_if<PhasePtr>(&child);
        return phase ? PhaseList{*phase} : std::get<PhaseSubGroup>(child).itemPhases;
    }

    static BubbleType RandomType(Random& random) { return static_cast<BubbleType>(random.Range(1, 18)); }

    static BubbleBoard RandomBoard(Random& random, int numCols)
    {
        BubbleBoard board(numCols, 6);
        const int percentFilled = random.Range(5, 100);
        // One board in four may begin below the roof, in a row up to 5. If the last row drawn lies
        // above the first, the board stays empty.
        const int firstRow = random.Range(0, 4) == 0 ? random.Range(0, 6) : 0;
        for (const RowCol cell : CellsOfRows(board, firstRow, random.Range(0, 24))) {
            if (random.Range(0, 100) >= percentFilled)
                continue;
            // One cell in ten gets another type on top of its basic bubble, so types are also
            // placed on cells already taken.
            board.SetBubble(std::make_shared<BubbleBasic>(cell, random.Range(0, 4)));
            if (random.Range(0, 10) == 0)
                GeneratorPhases::PlaceBubbleType(board, RandomType(random), cell);
        }
        return board;
    }

    static BubblePlacementDefinition RandomDefinition(Random& random)
    {
        std::vector<PatternCell> cells;
        // One to three cells, which may coincide. The last one is the target, so each definition
        // has exactly one.
        for (int i = random.Range(1, 4); i > 0; --i)
            cells.push_back({{random.Range(0, 4), random.Range(0, 10)},
                             static_cast<PlacementInfoType>(random.Range(0, 11)),
                             i == 1});
        auto definition = DefinitionOf(cells, static_cast<PlacementSymmetryType>(random.Range(0, 3)));
        BubblePlacementPattern& pattern = definition.patterns.front();
        for (bool* option :
             {&pattern.rotation60Enabled, &pattern.rotation180Enabled, &pattern.mirrorVertEnabled})
            *option = random.Range(0, 3) == 0;
        return definition;
    }

    PhasePtr RandomPhase(Random& random) const
    {
        // One phase in twelve is a random choice between two others, which may be such choices
        // themselves. A call leads to a sixth of a further call on average, so the nesting soon
        // ends.
        if (random.Range(0, 12) == 0)
            return GeneratorPhases::GetPhaseFromKey(
                GeneratorPhases::GetPhaseKeyForRandomPhaseList({RandomPhase(random), RandomPhase(random)}));
        return GeneratorPhases::GetPhaseFromKey(keys[random.Range(0, static_cast<int>(keys.size()))]);
    }

    GeneratorParams RandomRecipe(Random& random) const
    {
        GeneratorParams recipe;
        for (int i = random.Range(1, 16); i > 0; --i)
            recipe.phasesList.push_back(RandomPhase(random));
        // The two heights are drawn apart, so the minimum may exceed the maximum and either may be
        // negative.
        recipe.minHeight = random.Range(-2, 30);
        recipe.maxHeight = random.Range(-2, 40);
        // From -10 to 0 no colour becomes active, so about one recipe in ten has none at all.
        const int percentActive = random.Range(-10, 100);
        for (bool& isActive : recipe.basicColorsActive)
            isActive = random.Range(0, 100) < percentActive;
        return recipe;
    }

    TemporaryDesignRoot root;
    // Complete once the constructor has ended. RunCase only reads it, which is why threads can
    // share it without a lock.
    std::vector<std::string> keys;
};

} // namespace vorpex
