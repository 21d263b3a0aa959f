using System.Collections;
using static Tamberlyn.Game.DriveArguments;

namespace Tamberlyn.Game;

/// <summary>Getting materials from nature: mining, felling, hunting and picking up.</summary>
sealed partial class Autopilot
{
    /// <summary>How far the player looks for blocks, in blocks.</summary>
    const int SearchRadius = 48;
    const int MaxCandidates = 24;
    const float DropSearchDistance = 12;
    const float MinDropProbability = 0.1f;
    const int HuntingDistance = 4;

    // When there is nothing to be found nearby, the player looks around elsewhere.
    const int MaxSearchWalks = 30, SearchWalkDistance = 30;

    /// <summary>Blocks that could not be reached or have been broken, and drops that could not be picked up.</summary>
    readonly HashSet<Vector3Int> givenUp = [];
    readonly HashSet<DropEntity> givenUpDrops = [];

    /// <summary>Where prey was that could not be hit, such as on a roof. It may be hunted again elsewhere.</summary>
    readonly Dictionary<Creature, Vector3> givenUpPrey = [];

    /// <summary>The blocks and items of a name, which may be a group such as "log".</summary>
    public static BaseData[] FindKinds(string name) =>
        RecipeFile.LoadGroups()?[name] is { } group ? [.. group.Items.Select(static member => FindItemOrBlock(member.Text))] : [FindItemOrBlock(name)];

    /// <summary>Until the player carries this many in total.</summary>
    public IEnumerator Gather(IReadOnlyList<BaseData> kinds, int count)
    {
        var blocks = BlockDataBase.blockDb.Where(block => block is not null && GetDrops(block).Any(kinds.Contains)).Select(static block => (ushort)block!.id).ToHashSet();
        var creatures = FindPreyKinds(kinds);
        var (start, walks) = (PlayerCell, 0);
        while (Count(kinds) < count)
        {
            FailIfDead();
            yield return Defend();
            if (FindDrop(kinds) is { } drop)
                yield return PickUp(drop);
            else if (FindBlocks(blocks, cell => !givenUp.Contains(cell) && Terrain.CanDig(cell)) is { Count: > 0 } cells)
                yield return MineNearest(cells);
            else if (FindPrey(creatures) is { } prey)
                yield return Hunt(prey);
            else if (walks++ < MaxSearchWalks)
                yield return WalkAround(start);
            else
                throw new DriveException($"there is no {string.Join(" or ", kinds.Select(static kind => kind.Name))} around {PlayerCell}");
        }
    }

    static HashSet<CreatureData?> FindPreyKinds(IReadOnlyList<BaseData> kinds) => [.. CreatureDataBase.creatureDb.Where(creature => creature is not null && GetLikelyDrops(creature.drops).Any(kinds.Contains))];

    static IEnumerable<BaseData> GetLikelyDrops(DropData[] drops) => drops.Where(static drop => drop.dropProbability >= MinDropProbability).Select(static drop => drop.baseData!);

    /// <summary>A block without drops drops itself.</summary>
    static IEnumerable<BaseData> GetDrops(BlockData block) => block.category != InventoryCategory.Natural ? [] : block.drops.Length == 0 ? [block] : GetLikelyDrops(block.drops);

    /// <summary>The nearest drop that can be reached. One that lies on a log, for example, falls down when that is felled.</summary>
    DropEntity? FindDrop(IReadOnlyList<BaseData> kinds) => DropEntity.All
        .Where(drop => !givenUpDrops.Contains(drop) && drop.drop?.baseData is { } data && kinds.Contains(data) && Vector3.Distance(drop.Location, Player.Transform.Position) < DropSearchDistance)
        .OrderBy(static drop => Vector3.Distance(drop.Location, Player.Transform.Position))
        .FirstOrDefault(drop => Routes.Find(PlayerCell, feet => IsInPickUpRange(feet, drop), [Vector3Int.CellOf(drop.Location)]) is not null);

    static bool IsInPickUpRange(Vector3Int feet, DropEntity drop) => GetHorizontalDistance(feet, drop.Location) < 1 && Math.Abs(feet.Y - 0.5f - drop.Location.Y) <= 1;

    /// <summary>The nearest blocks of these kinds, nearest first.</summary>
    static List<Vector3Int> FindBlocks(HashSet<ushort> ids, Func<Vector3Int, bool>? condition = null)
    {
        var (center, found) = (PlayerCell, new List<Vector3Int>());
        if (ids.Count > 0)
            ForEachNearbyBlock((cell, id) =>
            {
                if (ids.Contains(id))
                    found.Add(cell);
            });
        // Climbing and digging take longer than walking.
        return [.. found.Where(condition ?? (static _ => true)).OrderBy(cell => Math.Abs(cell.X - center.X) + Math.Abs(cell.Z - center.Z) + 3 * Math.Abs(cell.Y - center.Y)).Take(MaxCandidates)];
    }

    /// <summary>The ids of all natural blocks nearby that can be broken.</summary>
    static HashSet<ushort> FindNearbyIds()
    {
        var ids = new HashSet<ushort>();
        ForEachNearbyBlock((cell, id) =>
        {
            if (BlockUtil.IsNotAir(id) && !ids.Contains(id) && Terrain.CanDig(cell))
                ids.Add(id);
        });
        return ids;
    }

    static void ForEachNearbyBlock(Action<Vector3Int, ushort> visit)
    {
        var center = PlayerCell;
        for (var x = center.X - SearchRadius; x <= center.X + SearchRadius; x++)
            for (var z = center.Z - SearchRadius; z <= center.Z + SearchRadius; z++)
                for (var y = Math.Max(center.Y - SearchRadius, 2); !BlockUtil.IsOutsideWorld(x, z) && y <= center.Y + SearchRadius; y++)
                    visit(new(x, y, z), BlockProvider.Get(x, y, z));
    }

    IEnumerator MineNearest(List<Vector3Int> cells)
    {
        yield return TryWalkTo(feet => cells.Exists(cell => CanMineFrom(feet, cell)), cells);
        if (!isAtGoal)
        {
            givenUp.UnionWith(cells);
            yield break;
        }
        var target = cells.Where(static cell => CanMineFrom(PlayerCell, cell)).MinBy(static cell => (cell - PlayerCell).LengthSquared);
        yield return TryBreak(target);
        givenUp.Add(target);
        // The drop appears in one of the next frames.
        yield return WaitUntil(static () => false, 0.5f);
    }

    /// <summary>Beside the feet or head, or in sight and so near that the drop can be fetched. Not from the water, where the player would sink meanwhile.</summary>
    static bool CanMineFrom(Vector3Int feet, Vector3Int cell)
    {
        var offset = cell - feet;
        return !Terrain.IsWater(feet) && (Math.Abs(offset.X) + Math.Abs(offset.Z) == 1 && offset.Y is 0 or 1
            || Math.Abs(offset.X) + Math.Abs(offset.Z) is > 0 and <= 3 && offset.Y is >= -1 and <= 5 && FindAim(GetEyes(feet), cell) is not null);
    }

    /// <summary>The position of the eyes when standing in the middle of the cell.</summary>
    static Vector3 GetEyes(Vector3Int feet) => feet + (Player.EyePosition - Player.Transform.Position) - Vector3.UnitY / 2;

    IEnumerator PickUp(DropEntity drop)
    {
        yield return TryWalkTo(feet => IsInPickUpRange(feet, drop), [Vector3Int.CellOf(drop.Location + Vector3.UnitY / 4)]);
        yield return WaitUntil(() => !DropEntity.All.Contains(drop), 5);
        if (DropEntity.All.Contains(drop))
            givenUpDrops.Add(drop);
    }

    /// <summary>The nearest of these creatures that can be reached on foot. What it drops in deep water would be lost, so one that swims must come ashore first.</summary>
    Creature? FindPrey(HashSet<CreatureData?> kinds) => Agents.OfType<Creature>().Where(creature => kinds.Contains(creature.CreatureData) && creature is { isPet: false, isTamed: false, IsInWater: false }
            && !(givenUpPrey.TryGetValue(creature, out var position) && Vector3.Distance(position, creature.Position) < HuntingDistance * 2))
        .OrderBy(GetDistance).FirstOrDefault(creature => Routes.Find(PlayerCell, feet => IsInSight(feet, creature), [GetCell(creature)], canDig: false) is not null);

    static Vector3Int GetCell(Agent agent) => Vector3Int.CellOf(agent.Position + Vector3.UnitY / 4);

    static bool IsNear(Vector3Int feet, Agent agent) => (feet - GetCell(agent)).LengthSquared <= HuntingDistance * HuntingDistance;

    /// <summary>Whether the creature is near and not behind a wall or above a roof.</summary>
    static bool IsInSight(Vector3Int feet, Creature creature) => IsNear(feet, creature) && Agent.IsLineFree(GetEyes(feet), creature.Center);

    IEnumerator Hunt(Creature prey)
    {
        if (GetDistance(prey) > HuntingDistance + 2 || !Agent.IsLineFree(GetEyes(PlayerCell), prey.Center))
            yield return TryWalkTo(feet => IsInSight(feet, prey), [GetCell(prey)], canDig: false, maxSteps: 12);
        else
        {
            var body = prey.creatureEntity;
            yield return Fight(prey, isPrey: true);
            // It drops its loot when the body disappears, and the drops appear one after another.
            if (prey.isDead)
            {
                yield return WaitUntil(() => !body.Exists(), 5);
                yield return WaitUntil(static () => false, 0.5f);
            }
            else if (!prey.IsInWater)
                givenUpPrey[prey] = prey.Position;
        }
        yield return null;
    }

    /// <summary>Looks for something elsewhere: walks to a random place on the surface around the center.</summary>
    IEnumerator WalkAround(Vector3Int center)
    {
        var angle = Random.Shared.NextSingle() * MathF.Tau;
        var column = center + Vector3Int.Round(new Vector3(MathF.Sin(angle), 0, MathF.Cos(angle)) * SearchWalkDistance);
        var surface = Enumerable.Range(-SearchWalkDistance, 2 * SearchWalkDistance).Reverse().Select(y => column + Vector3Int.Up * y)
            .FirstOrDefault(static cell => Terrain.IsFree(cell) && Terrain.CarriesPlayer(cell + Vector3Int.Down));
        if (surface != default)
            yield return TryWalkTo(feet => feet == surface, [surface], canDig: false);
        yield return WaitUntil(static () => false, 1);
    }
}
