using System.Collections;
using static Tamberlyn.Game.DriveArguments;

namespace Tamberlyn.Game;

/// <summary>Placing blocks by aiming at the face of a neighbor.</summary>
sealed partial class Autopilot
{
    const float PlacingTimeoutSeconds = 1;
    const int PlacingRadius = 4;
    const int MaxPlacingAttempts = 30;

    static readonly Vector3Int[] sides = [Vector3Int.Down, Vector3Int.Left, Vector3Int.Right, Vector3Int.Forward, Vector3Int.Back, Vector3Int.Up];

    /// <summary>The block that placing this leaves in the world.</summary>
    static BlockData GetPlacedBlock(BaseData data) =>
        data as BlockData ?? (data as ItemData)?.itemPlaceData?.placedBlock ?? throw new DriveException($"{data.Name} can't be placed");

    /// <summary>Where to aim from the eyes so that a click puts the block into the cell, or null if that is impossible from there.</summary>
    static Vector3? FindPlacingAim(Vector3 eyes, Vector3Int cell, BlockData block)
    {
        if (IsPlant(cell))
            return FindAim(eyes, cell);
        foreach (var side in sides)
        {
            if (Terrain.IsFree(cell + side))
                continue;
            foreach (var offset in (ReadOnlySpan<Vector3>)[default, new(0.3f), new(-0.3f), new(0.3f, 0.3f, -0.3f), new(-0.3f, 0.3f, 0.3f), new(0.3f, -0.3f, 0.3f)])
            {
                var point = cell + (Vector3)side * 0.52f + offset * (Vector3.One - Vector3.Abs(side));
                var direction = Vector3.Normalize(point - eyes);
                // A diagonal view could turn a door or bed either way.
                if (block.isPartBlock && MathF.Abs(MathF.Abs(direction.X) - MathF.Abs(direction.Z)) < 0.1f)
                    continue;
                if (Local.Actions.GetUseInfo(new Ray(eyes, direction)) is { isHitEntity: false } hit && CanPlace(hit, cell, block, eyes))
                    return point;
            }
        }
        return null;
    }

    /// <summary>Whether a click puts the block into the cell, and a door across its doorway.</summary>
    static bool CanPlace(HitInfo hit, Vector3Int cell, BlockData block, Vector3 eyes) =>
        hit is { isHitBlockBuilding: true, IsInteractBlock: false } && GetTargetCell(hit) == cell && (!block.isPartVertical || Terrain.IsFree(cell + GetDirection(hit.side)))
        && (IsPlant(cell) && !block.isPartBlock || BlockPlacement.Plan(hit, block, occupied => IsInBody(eyes, occupied)) is { Length: > 0 } changes
            && !(block.isPartBlock && !block.isPartVertical && Array.Exists(changes, static change => IsBesideDoor(change.Position))));

    /// <summary>Whether furniture in the cell would block a door.</summary>
    static bool IsBesideDoor(Vector3Int cell) => Array.Exists(sides, side => IsDoor(cell + side));

    /// <summary>Whether a standing body with these eyes reaches into the cell, or nearly so.</summary>
    static bool IsInBody(Vector3 eyes, Vector3Int cell)
    {
        const float HalfWidths = 0.88f, StandingHeight = 1.8f;
        return MathF.Abs(eyes.X - cell.X) < HalfWidths && MathF.Abs(eyes.Z - cell.Z) < HalfWidths && cell.Y < eyes.Y + 0.7f && cell.Y > eyes.Y - StandingHeight;
    }

    /// <summary>The direction in which a door that is placed with this side leads.</summary>
    static Vector3Int GetDirection(byte side) => side % 2 == 0 ? Vector3Int.Forward : Vector3Int.Right;

    static bool IsPlant(Vector3Int cell) => Terrain.GetBlock(cell) is { shape: BlockShape.Plant, passability: BlockPassability.Passable };

    /// <summary>The cell in which a click puts a block. It replaces a plant.</summary>
    static Vector3Int GetTargetCell(HitInfo hit) => hit.isHitBlock && IsPlant(hit.blockDestroyPos) ? hit.blockDestroyPos : hit.blockBuildPos;

    public IEnumerator PlaceAt(BaseData data, Vector3Int cell)
    {
        var block = GetPlacedBlock(data);
        // An animal may stand there for a while, and a fight on the way leaves a weapon in the hand.
        for (var attempt = 0; attempt < MaxPlacingAttempts && BlockProvider.Get(cell) != block.id; attempt++)
        {
            yield return Hold(data);
            yield return WalkToAim(eyes => Vector3.DistanceSquared(eyes, cell) < 20 ? FindPlacingAim(eyes, cell, block) : null, hit => CanPlace(hit, cell, block, ViewControl.View.Position), [cell], $"a place for {block.Name} at {cell}", canDig: false);
            if (Local.HandData != data)
                continue;
            yield return RunLines($"click right");
            yield return WaitUntil(() => BlockProvider.Get(cell) == block.id, PlacingTimeoutSeconds);
        }
        if (BlockProvider.Get(cell) != block.id)
            throw new DriveException($"{block.Name} could not be placed at {cell} from {PlayerCell}: {DescribeAim()}");
    }

    /// <summary>Places it on the ground close to the player, and a door in the nearest doorway of a house.</summary>
    public IEnumerator PlaceNear(BaseData data)
    {
        var block = GetPlacedBlock(data);
        if (block.id == BlockDataBase.DoorID && FindNear(DoorSearchRadius, static cell => DoorwayFinder.IsDoorway(cell) && IsEntrance(cell)) is { } gap)
        {
            yield return PlaceAt(data, gap);
            yield break;
        }
        // A bed, for example, only fits along a wall, so the player may have to step aside.
        yield return TryWalkTo(feet => FindRoom(feet, block) is { } room && !(block.passability == BlockPassability.NotPassable && IsPassage(room)), [PlayerCell], canDig: false);
        if (!isAtGoal)
            yield return TryWalkTo(feet => FindRoom(feet, block) is not null, [PlayerCell], canDig: false);
        // Out of a narrow tunnel.
        if (!isAtGoal)
            yield return WalkTo(feet => FindRoom(feet, block) is not null, [PlayerCell], $"a place for {block.Name}");
        yield return PlaceAt(data, FindRoom(PlayerCell, block)!.Value);
    }

    /// <summary>Whether a block in the cell could wall the player in, as in the entrance of a tent.</summary>
    static bool IsPassage(Vector3Int cell)
    {
        return IsBlocked(Vector3Int.Left) && IsBlocked(Vector3Int.Right) || IsBlocked(Vector3Int.Forward) && IsBlocked(Vector3Int.Back);

        bool IsBlocked(Vector3Int side) => !Terrain.IsFree(cell + side) || !Terrain.IsFree(cell + side + Vector3Int.Up);
    }

    /// <summary>A free cell on the ground into which the block fits when it is placed from there. Preferably not right before the player's feet.</summary>
    static Vector3Int? FindRoom(Vector3Int feet, BlockData block)
    {
        var cells = from offset in GetSquare(0, PlacingRadius)
                    from y in Enumerable.Range(-1, 3)
                    let cell = feet + offset + Vector3Int.Up * y
                    where offset != default && !IsBesideDoor(cell) && BlockUtil.IsAir(BlockProvider.Get(cell)) && Terrain.IsFree(cell + Vector3Int.Up) && Terrain.CarriesPlayer(cell + Vector3Int.Down)
                    orderby offset.LengthSquared == 1, (cell - feet).LengthSquared
                    select (Vector3Int?)cell;
        return Terrain.IsWater(feet) ? null : cells.FirstOrDefault(cell => FindPlacingAim(GetEyes(feet), cell!.Value, block) is not null);
    }
}
