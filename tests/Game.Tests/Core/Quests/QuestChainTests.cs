/*
 * Works through the quest database from index 0 to its end in one survival world. The test calls
 * Act until the current quest changes, and Act hands over to Gather, Craft, Place or the use of an
 * item, depending on the quest's type. The steps share the player's inventory, so what one quest
 * leaves is the material of later ones, and the queue of free cells from which Place takes its
 * spot. The inventory must be emptied and the queue filled before the first step.
 */
using static Tamberlyn.Game.QuestData;

namespace Tamberlyn.Game.Tests.Core.Quests;

/// <summary>Plays the whole chain by following its guidance. The player receives only the goods that the gathering quests ask for.</summary>
public sealed class QuestChainTests : SurvivalTest
{
    /// <summary>
    /// Guidance that leads nowhere fails here with the progress in the message, where the loop
    /// would otherwise run forever.
    /// </summary>
    const int MaxActionsPerQuest = 20;

    readonly Obtainable nature = new();
    /// <summary>
    /// Place takes a cell from the front and returns it only after removing its block, so a station
    /// that stays uses up one of the six cells.
    /// </summary>
    readonly Queue<Vector3Int> freeCells = [];

    static QuestSystem Quests => QuestSystem.Instance;

    static PlayerInterface Hub => Local.playerInterface;

    [Fact]
    public void Following_the_guidance_completes_every_quest_with_what_earlier_quests_left()
    {
        EnterSurvival();
        nature.AddNature();
        // The flask of the start equipment would complete two quests.
        Local.Inventory.ClearAll();
        // The inventory's button is framed until the player has opened it once. From then on, the frame is the guidance's.
        Drive("key I\nkey I\nteleport ~ ~ ~\nbalance gold 0\nstart-quest 0");
        var home = PlayerCell;
        // The stations stand around the player without hiding each other.
        foreach (var (x, z) in new[] { (2, 0), (-2, 0), (0, -2), (2, -2), (-2, -2), (2, 2) })
            freeCells.Enqueue(home + new Vector3Int(x, 0, z));

        Assert.True(QuestDatabase.questDb.Length >= 30);
        foreach (var quest in QuestDatabase.questDb)
        {
            // A quest that earlier goods have already completed when its turn comes takes no
            // action at all.
            for (var actions = 0; Quests.currentQuest == quest; actions++)
            {
                Assert.True(actions < MaxActionsPerQuest, $"'{quest.GetTitle()}' is stuck at {Quests.currentAmount}/{quest.amount}");
                Act(quest);
            }
            Drive("wait-for object QuestCompleted");
            // Craft clicks in whatever view is open, so a window left over from this quest would
            // mislead the next one.
            Hub.CloseAllWindows();
            Hub.questCompleteDialog.Hide();
        }

        // Gold was set to 0 before the first quest, so the balance must be exactly the sum of the
        // rewards. Quest 0 shows that the chain has wrapped around.
        Drive($"expect gold = {QuestDatabase.questDb.Sum(static quest => quest.reward.amount)}\nexpect quest = 0");
        Assert.Contains("They begin again", Read("chat-log"), StringComparison.Ordinal);
        Assert.InRange(State.exp, QuestDatabase.questDb.Sum(static quest => quest.exp), int.MaxValue);
    }

    static string Format(Vector3Int cell) => $"{cell.X} {cell.Y} {cell.Z}";

    static void TakeIntoHand()
    {
        if (Hub.GetButton(HudButtonId.Inventory)!.SceneObject.GetInChildren<Highlightable>() is not null)
            Drive("key I\nclick object Highlight\nwait 0.1\nclick object Highlight\nkey I\nwait 0.1");
        // Slots count from 0 and digit keys from 1, so the slot with index 2 needs Digit3.
        if (Hub.quickbarView!.SceneObject.GetInChildren<Highlightable>()?.SceneObject.GetInParents<SlotEntry>() is { } cell)
            Drive($"key Digit{cell.index + 1}");
        Assert.True(Quests.IsItemFromQuest(Local.HandData), $"'{Quests.currentQuest!.GetTitle()}' does not lead to its item");
    }

    void Act(QuestData quest)
    {
        RunFrames(2);
        switch (quest.questType)
        {
            case QuestType.GetResourcesAny:
                Gather(quest);
                break;
            case QuestType.Craft or QuestType.Enchant:
                Craft(quest);
                break;
            case QuestType.Place:
                Place(quest);
                break;
            default:
                // The remaining types use the item in hand by holding the right button. The water
                // in the ground becomes stone again afterwards, so the next quest finds a whole
                // floor.
                TakeIntoHand();
                (State.hunger, State.thirst) = (50, 50);
                Drive("fill ~ ~-1 ~1 ~ ~-1 ~3 water 248\naim ~ ~-2 ~3 top\nwait-for object UseButton/Highlight\nhold right 1.4\nfill ~ ~-1 ~1 ~ ~-1 ~3 stone\nwait 1.1");
                break;
        }
    }

    void Gather(QuestData quest)
    {
        var target = quest.targets[Quests.Guidance.questStep];
        // Each kind of block or creature that the current step points at must drop something the
        // quest accepts.
        foreach (var id in target.targetIds)
        {
            var drops = target.targetType == QuestTarget.Block ? BlockDataBase.Get(id)!.drops : CreatureDataBase.Get(id)!.drops;
            Assert.True(drops.Any(drop => Quests.IsItemFromQuest(drop.baseData)), $"'{quest.GetTitle()}' points at {id}, which does not drop its goods");
        }
        Assert.True(nature.Contains(quest.data[0]), $"{quest.data[0].Name} is not found in any world");
        // Only the missing part is handed over: with 2 of 5 counted, the player gets 3.
        Local.PickUpBlock(SlotProvider.Create(quest.data[0], quest.amount - Quests.currentAmount));
    }

    void Craft(QuestData quest)
    {
        if (Hub.currentView is null && quest.controlHint == ControlHint.Craft)
            Drive("wait-for object CraftButton/Highlight\nkey J");
        else if (Hub.currentView is null)
        {
            // Until a station is found, the target is the default cell, and aiming then would
            // click at 0 0 0.
            RunUntil(static () => QuestSystem.currentQuestTarget != default);
            Drive($"aim {Format(QuestSystem.currentQuestTarget)}\nclick right\nwait 0.3");
        }
        RunFrames(2);
        Assert.True(Hub.currentView?.GetInChildren<Highlightable>() is not null, $"'{quest.GetTitle()}' points at nothing in {Hub.currentView?.Name}. Do the quests before it leave its ingredients?");
        Drive("click object Highlight");
        // A timed recipe fills up first. Clicking again before it ends would not show whether this
        // click was enough.
        RunUntil(static () => Hub.currentView!.GetInChildren<TimedCraftMenu>() is not { isFill: true });
    }

    void Place(QuestData quest)
    {
        TakeIntoHand();
        var cell = freeCells.Dequeue();
        // Aiming at the top of the block below makes the free cell itself the place for the
        // preview.
        Drive($"aim {Format(cell - new Vector3Int(0, 1, 0))} top\nwait 0.3");
        Assert.True(QuestSystem.currentQuestTarget == cell && BlockOverlay.Contains(cell), $"'{quest.GetTitle()}' shows no preview");
        Drive("click right");
        // Later quests need the stations.
        if (QuestDatabase.questDb.Any(other => other.targets.Any(target => target.otherwise.Length > 0 && target.targetIds.Contains(quest.data[0].GetID()))))
            return;
        Drive($"set-block {Format(cell)} air");
        freeCells.Enqueue(cell);
    }
}
