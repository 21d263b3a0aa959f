using System.Collections;
using static Tamberlyn.Game.DriveArguments;

namespace Tamberlyn.Game;

/// <summary>Eating, drinking and filling containers: all hold the right button.</summary>
sealed partial class Autopilot
{
    const float ConsumingTimeoutSeconds = 60;

    /// <summary>Eats or drinks one of these until it is used up.</summary>
    public IEnumerator Consume(IReadOnlyList<BaseData> kinds)
    {
        var data = kinds.FirstOrDefault(static kind => Count(kind) > 0) ?? throw new DriveException($"the player has no {kinds[0].Name}");
        yield return Hold(data);
        // Towards the sky, where the button operates nothing.
        yield return view.TurnTo(new(ViewControl.GetAngles(ViewControl.View.Forward).X, 60));
        yield return HoldUseWhile(data, Count(data));
    }

    /// <summary>Fills the container at the nearest water.</summary>
    public IEnumerator Fill(BaseData container)
    {
        var cells = FindBlocks([BlockDataBase.WaterID]).Where(Terrain.IsSurfaceOfWater).ToList();
        if (cells.Count == 0)
            throw new DriveException($"there is no water near {PlayerCell}");
        yield return Hold(container);
        yield return WalkToAim(eyes => FindWaterAim(eyes, cells), IsWaterAimed, cells, "water");
        // A fight on the way leaves a weapon in the hand.
        yield return Hold(container);
        yield return HoldUseWhile(container, Count(container));
    }

    static Vector3? FindWaterAim(Vector3 eyes, List<Vector3Int> cells)
    {
        foreach (var cell in cells)
            if (Vector3.DistanceSquared(eyes, cell) < 25 && IsWaterAimed(Local.Actions.GetHitInfo(new Ray(eyes, Vector3.Normalize(cell - eyes)))))
                return cell;
        return null;
    }

    /// <summary>Whether a click fills a container there. A bonfire before the water, for example, would open instead.</summary>
    static bool IsWaterAimed(HitInfo hit) => hit is { isHitBlockBuilding: true, IsInteractBlock: false } && Terrain.IsWater(hit.blockBuildPos);

    IEnumerator HoldUseWhile(BaseData data, int count)
    {
        SetButton(1, true);
        yield return WaitUntil(() => Count(data) < count, ConsumingTimeoutSeconds, $"{data.Name} was not used up");
        SetButton(1, false);
        yield return null;
    }
}
