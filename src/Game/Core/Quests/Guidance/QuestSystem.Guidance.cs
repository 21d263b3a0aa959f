/*
 * Scans the active quest's targets from questStep on, steps over completed ones and shows the open
 * ones until one of them holds up the scan. ShowTarget deals with a single target and tells the
 * scan whether it may go on regardless. UI pointers are gathered in wantedPointers, which is
 * emptied at the start, and are handed over by ApplyPointers once the scan is done.
 */
using static Tamberlyn.Game.QuestData;

namespace Tamberlyn.Game;

/// <summary>Walks the active quest's targets every frame, and shows those that are due.</summary>
public sealed partial class QuestSystem
{
    /// <summary>The cell that the quest marker points at; zero if there is none.</summary>
    public static Vector3Int currentQuestTarget;

    /// <summary>The index of the first target that is not completed.</summary>
    public int questStep;

    public void HighlightCurrentQuestTarget()
    {
        if (!IsEnable || currentQuest is not { } quest || LocalPlayer.Instance is not { Entity.stateData.IsAlive: true } player || Hub is not { } hub)
            return;
        wantedPointers.Clear();
        var hasWorldTarget = false;
        for (var i = questStep; i < quest.targets.Length; i++)
        {
            var target = quest.targets[i];
            if (target.IsCompleted())
            {
                CompletelyClear();
                // A completed target moves the start of the next scan behind it, even when the
                // scan passed an open one to get here: with target 0 open and 1 completed,
                // questStep becomes 2.
                questStep = i + 1;
                continue;
            }
            hasWorldTarget |= target.targetType is QuestTarget.Block or QuestTarget.Creature or QuestTarget.Place;
            // A block target followed by another target may be the station for that craft, so
            // ingredient steps come first. If one is shown, the scan ends before the block itself
            // is shown.
            if (target.targetType == QuestTarget.Block && quest.targets.ElementAtOrDefault(i + 1) is { } craft && TryShowIngredientStep(craft, target, player, hub))
                break;
            // An open target stops the scan only if it has WaitCompletion and ShowTarget returned
            // false, so one frame can show several targets.
            if (!ShowTarget(target, player, hub) && target.nextCondition == NextTargetCondition.WaitCompletion)
                break;
        }
        // Reached after a break too. Without it, a target in the world from an earlier step would
        // remain while only UI targets are due.
        if (!hasWorldTarget)
            ClearWorldTarget();
        ApplyPointers(hub);
    }

    public void CompletelyClear()
    {
        ClearUITargetDisplay();
        ClearWorldTarget();
    }

    public void ResetQuestStep() => (questStep, nextIngredientCheckTime) = (0, 0);

    /// <summary>Returns true if the target needs nothing from the player at the moment.</summary>
    bool ShowTarget(QuestTargetData target, LocalPlayer player, PlayerInterface hub)
    {
        switch (target.targetType)
        {
            case QuestTarget.Block:
                SetStepHint(ShowStepsToNewBlock(target.otherwise, player, hub));
                FindClosestEntityTarget(target.targetIds, target.targetType, player.Entity);
                break;
            case QuestTarget.Creature:
                FindClosestEntityTarget(target.targetIds, target.targetType, player.Entity);
                break;
            case QuestTarget.Interaction:
                return TryHighlightItem(target.targetIds, player, hub);
            case QuestTarget.Place:
                // Only the first id counts for a place, so the array must not be empty.
                TryHighlightPlace(target.targetIds[0], player);
                break;
            case QuestTarget.SpecialUseButton:
                HighlightUseSpecialItemButton(hub);
                break;
            default:
                HighlightCraftTarget(target.targetType, target.targetIds, hub);
                break;
        }
        return false;
    }
}
