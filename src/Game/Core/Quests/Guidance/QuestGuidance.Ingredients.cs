using static Tamberlyn.Game.QuestData;

namespace Tamberlyn.Game;

/// <summary>Guidance to the ingredients that a wanted product still needs, which comes before the way to its station.</summary>
public sealed partial class QuestGuidance
{
    /// <summary>The step on show in place of the way to a station.</summary>
    QuestTargetData? shownIngredientStep;

    /// <summary>Returns false if the player has the ingredients and can go to the station.</summary>
    bool TryShowIngredientStep(QuestTargetData craft, int[] station, LocalPlayer player, PlayerInterface hub)
    {
        var step = ingredientSteps.Find(craft);
        if (step?.targetType != shownIngredientStep?.targetType || !(step?.targetIds ?? []).AsSpan().SequenceEqual(shownIngredientStep?.targetIds))
            ClearWorldTarget();
        shownIngredientStep = step;
        if (step is null)
            return false;
        if (step.targetType == QuestTarget.Block)
        {
            // With no tree in reach, the station at least shows what is missing.
            SetSubstitutes(station);
            FindClosestEntityTarget(step.targetIds, QuestTarget.Block, player.Entity);
            SetStepHint(isBlockMissing ? null : step);
            return true;
        }
        var missingStep = default(QuestTargetData);
        if (IngredientSteps.FindStation(step.targetType) is { } ingredientStation)
        {
            missingStep = ShowStepsToNewBlock(ingredientStation.otherwise, player, hub);
            FindClosestEntityTarget(ingredientStation.targetIds, QuestTarget.Block, player.Entity);
        }
        ShowTarget(step, player, hub);
        SetStepHint(missingStep ?? step);
        return true;
    }
}
