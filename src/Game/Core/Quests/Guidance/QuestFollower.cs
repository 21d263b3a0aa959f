using System.Collections;
using static Tamberlyn.Game.DriveArguments;

namespace Tamberlyn.Game;

/// <summary>
/// The drive command "follow-quest": completes the active quest with keys and mouse, by doing what its guidance shows.
/// It can gather blocks, craft by hand and place blocks, and expects the default key bindings.
/// </summary>
sealed class QuestFollower
{
    /// <summary>Horizontal distance from a block, in blocks, at which its drop is picked up.</summary>
    const float ArrivalDistance = 1.2f;
    const float StepSeconds = 0.15f;

    /// <summary>A step that covers fewer blocks than this was blocked.</summary>
    const float MinStepDistance = 0.1f;
    const float PlacingPitch = -40;

    readonly ViewControl view = new();
    int blockedSteps;

    static PlayerInterface Hub => Local.playerInterface;

    public IEnumerator CompleteActiveQuest()
    {
        var quest = QuestSystem.Existing?.currentQuest ?? throw new DriveException("no quest is active");
        while (true)
        {
            // The guidance reacts to an action in the following frames.
            yield return null;
            yield return null;
            if (QuestSystem.Instance.currentQuest != quest)
                yield break;
            yield return ChooseAction(quest);
        }
    }

    static Highlightable? FindFrame(Component? control) => control?.SceneObject.GetInChildren<Highlightable>();

    static IEnumerator Run(FormattableString lines)
    {
        var run = new DriveRun(DriveFile.Parse("follow-quest", FormattableString.Invariant(lines)), static (_, _) => { });
        yield return run.Execute();
        if (run.Error is { } error)
            throw new DriveException(error);
    }

    IEnumerator? ChooseAction(QuestData quest)
    {
        if (Hub.currentView is { } window)
            return window.GetInChildren<Highlightable>() is not null ? Run($"click object Highlight") : Run($"key {(Hub.inventoryMenu.SceneObject.ActiveSelf ? "I" : "J")}");
        if (FindFrame(Hub.GetButton(HudButtonId.Craft)) is not null)
            return Run($"key J");
        if (FindFrame(Hub.GetButton(HudButtonId.Inventory)) is not null)
            return Run($"key I");
        if (FindFrame(Hub.quickbarView)?.SceneObject.GetInParents<SlotEntry>() is { } cell)
            return Run($"key {cell.index + 1}");
        if (quest.controlHint == QuestData.ControlHint.Place)
            return PlaceAtGhost();
        return Local.questTargetMarker!.SceneObject.ActiveSelf ? GatherFramedBlock() : null;
    }

    /// <summary>Goes to a doorway. Elsewhere, the ghost follows the view, which turns further with each attempt in case the ground ahead is occupied.</summary>
    IEnumerator PlaceAtGhost()
    {
        var ghost = QuestSystem.currentQuestTarget;
        if (ghost != default && DoorwayFinder.IsDoorway(ghost))
        {
            yield return view.LookAt(ghost);
            // From beside the doorway, the wall hides it.
            var isInView = Local.HandData is BlockData door && Local.Actions.FindPlacingCell(Camera.Main!.CenterRay, door) == ghost;
            yield return isInView ? Run($"click right\nwait 0.3") : WalkAlongArrow();
            yield break;
        }
        yield return view.TurnTo(new(ViewControl.GetAngles(ViewControl.View.Forward).X + 50, PlacingPitch));
        if (QuestSystem.currentQuestTarget != default)
            yield return Run($"click right\nwait 0.3");
    }

    IEnumerator GatherFramedBlock()
    {
        var cell = QuestSystem.currentQuestTarget;
        var offset = (Vector3)cell - Player.Transform.Position;
        var isBroken = BlockUtil.IsAir(BlockProvider.Get(cell));
        // Once the block is gone, its drop lies at most a short step away.
        if (float.Hypot(offset.X, offset.Z) > (isBroken ? ArrivalDistance / 2 : ArrivalDistance))
            yield return WalkAlongArrow();
        else if (!isBroken)
            yield return Break(cell);
    }

    IEnumerator WalkAlongArrow()
    {
        yield return view.TurnTo(new(ViewControl.GetAngles(-Local.questTargetMarker!.Forward).X, 0));
        var start = Player.Transform.Position;
        yield return Run($"key W {StepSeconds}");
        var moved = Player.Transform.Position - start;
        if (float.Hypot(moved.X, moved.Z) >= MinStepDistance)
            yield break;
        // Jumps over the obstacle or walks around it, trying both sides and going further each time.
        blockedSteps++;
        yield return Run($"key W+Space 0.3\nkey {(blockedSteps % 2 == 0 ? "A" : "D")} {0.2f * (1 + blockedSteps % 7)}");
    }

    /// <summary>Also breaks whatever hides the block, such as leaves.</summary>
    IEnumerator Break(Vector3Int cell)
    {
        yield return view.LookAt(cell);
        Input.FeedButton(0, isDown: true);
        while (QuestSystem.currentQuestTarget == cell && BlockUtil.IsNotAir(BlockProvider.Get(cell)))
            yield return view.LookAt(cell);
        Input.FeedButton(0, isDown: false);
    }
}
