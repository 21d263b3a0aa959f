using static Tamberlyn.Game.QuestData;

namespace Tamberlyn.Game;

/// <summary>Shows the player where to go and what to press for the active quest. Walks the quest's targets every frame, and shows those that are due.</summary>
public sealed partial class QuestGuidance(QuestSystem quests)
{
    readonly QuestPointers pointers = new();
    readonly IngredientSteps ingredientSteps = new();
    readonly KnownStations knownStations = new();

    /// <summary>The control that the steps to a new block need, in place of the quest's own.</summary>
    public ControlHint StepHint { get; private set; }

    /// <summary>What the player needs that control for, such as the workbench. Null if the guidance frames it, or if several things would do.</summary>
    public BaseData? StepThing { get; private set; }

    /// <summary>The index of the first target that is not completed.</summary>
    public int questStep;

    public void HighlightCurrentQuestTarget()
    {
        if (!QuestSystem.IsEnable || quests.currentQuest is not { } quest || LocalPlayer.Instance is not { Entity.stateData.IsAlive: true } player || QuestSystem.Hub is not { } hub)
            return;
        pointers.Begin();
        var hasWorldTarget = false;
        for (var i = questStep; i < quest.targets.Length; i++)
        {
            var target = quest.targets[i];
            if (target.IsCompleted())
            {
                CompletelyClear();
                questStep = i + 1;
                continue;
            }
            hasWorldTarget |= target.targetType is QuestTarget.Block or QuestTarget.Creature or QuestTarget.Place;
            // What the player crafts by hand needs no station.
            var (craft, station) = target.targetType == QuestTarget.SimpleCraft ? (target, []) : (quest.targets.ElementAtOrDefault(i + 1), target.targetIds);
            if (target.targetType is QuestTarget.Block or QuestTarget.SimpleCraft && craft is not null && TryShowIngredientStep(craft, station, player, hub))
            {
                hasWorldTarget = true;
                break;
            }
            if (!ShowTarget(target, player, hub) && target.nextCondition == NextTargetCondition.WaitCompletion)
                break;
        }
        if (!hasWorldTarget)
            ClearWorldTarget();
        pointers.Apply(hub);
    }

    public void CompletelyClear()
    {
        pointers.Clear();
        ClearWorldTarget();
    }

    public void ResetQuestStep()
    {
        questStep = 0;
        ingredientSteps.Forget();
    }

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
                return pointers.TryHighlightItem(target.targetIds, player, hub);
            case QuestTarget.Place:
                TryHighlightPlace(target.targetIds[0], player);
                break;
            case QuestTarget.SpecialUseButton:
                pointers.HighlightUseSpecialItemButton(hub);
                break;
            default:
                pointers.HighlightCraftTarget(target.targetType, target.targetIds, hub);
                break;
        }
        return false;
    }
}
