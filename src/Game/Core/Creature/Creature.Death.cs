using System.Collections;

namespace Tamberlyn.Game;

/// <summary>Death, drops, respawning and removal. Master only.</summary>
public sealed partial class Creature
{
    /// <summary>In blocks. Farther than the aggressive ones notice somebody by night.</summary>
    const float MinApproach = 48;

    /// <summary>Where it came back when it was first killed.</summary>
    Vector3Int? den;

    /// <summary>It does not respawn. The beasts of caves would do so above ground, and <see cref="CaveSpawner"/> replaces them.</summary>
    internal bool IsDeathFinal => WorldData.Instance!.isDieForeverCreature || creatureStats.destroyOnDeath || isPet || IsRoamingBeast && CaveSpawner.IsUnderground(Cell, 0);

    bool IsRoamingBeast => IsDangerous() && !creatureStats.HasArea;

    public void Die()
    {
        if (usedAsMount)
            masterPlayer?.DismountLPC();
        if (HasEntity)
            WorldEntity.Instance!.StartRoutine(DieCoroutine());
        chunk?.RemoveCreature(this);
        CreatureSystem.RemoveActiveCreature(this, isAlsoHide: false);
    }

    public void SpawnDrop() => SpawnDrops(CreatureData.drops, $"Creature {CreatureData.Name}");

    /// <summary>Brings it back elsewhere with full health, unless its death is final.</summary>
    public void Respawn()
    {
        if (IsDeathFinal || ChooseRespawnCell() is not { } cell)
        {
            DieForever();
            return;
        }
        (creatureEntity, creatureStats.health, isDead, moveState, moveVelocity) = (null, MaxHealth, false, MoveState.Walk, default);
        ResetBehaviour();
        (Position, chunk) = (cell, ChunkProvider.SafeGet(cell.X, cell.Y, cell.Z));
        chunk?.AddCreature(this);
        if (chunk is { observersCount: > 0 })
            CreatureSystem.AddActiveCreature(this);
    }

    /// <summary>
    /// A beast that is killed again and again only moves between two places, or somebody could gather many around a home whose owners are away.
    /// Null if neither is free.
    /// </summary>
    Vector3Int? ChooseRespawnCell()
    {
        if (!IsRoamingBeast)
            return RespawnInRadius(RespawnRadius);
        if (den is null)
        {
            // The search begins at its position.
            Position = Home;
            return den = RespawnInRadius(RespawnRadius);
        }
        return IsFree(den.Value) ? den : Vector3Int.CellOf(Home) is var cell && IsFree(cell) ? cell : null;

        bool IsFree(Vector3Int place) => IsRemote(place) && (IsFish || OpenLand.Contains(OpenLand.FindStandingCell(place)));
    }

    /// <summary>
    /// The cell above the terrain at that distance in a random direction, mirrored at the world's edges. A land creature crosses no water
    /// on the way there, and a fish no land: where that allows no direction, as on an island, it is the farthest cell found.
    /// </summary>
    public Vector3Int RespawnInRadius(int spawnRadius)
    {
        const int Step = 4;
        var (farthest, distance) = (Cell, 0);
        for (var attempt = 0; attempt < MaxRespawnAttempts && distance < spawnRadius; attempt++)
        {
            var (direction, wasInElement) = (GetRandomDirection(), IsFlooded(Cell) == IsFish);
            for (var radius = Step; radius <= spawnRadius; radius += Step)
            {
                var cell = GetRespawnCandidate(Position, direction * radius, creatureStats.minAreaSize, creatureStats.maxAreaSize);
                var ground = IsFish ? null : RaiseToSurface(ref cell);
                var isInElement = (ground is { IsLiquidRelated: true } || IsFlooded(cell)) == IsFish;
                if (wasInElement && !isInElement)
                    break;
                wasInElement = isInElement;
                if (isInElement && radius > distance && IsRemote(cell) && (IsFish || (ground is null ? OpenLand.Contains(OpenLand.FindStandingCell(cell)) : OpenLand.IsNaturalGround(ground))))
                    (farthest, distance) = (cell, radius);
            }
        }
        return farthest;
    }

    /// <summary>
    /// It must appear neither beside a player nor in the adventure area, where nobody could hurt it. Nor does it come close to anybody from farther away, or whoever kills it again
    /// and again could drive it to somebody else.
    /// </summary>
    bool IsRemote(Vector3Int cell) =>
        !WorldEntity.IsInsideAdventureArea(cell) && PlayerEntity.All.All(player => GetDistance(player, cell) is var distance
            && distance > CreatureSystem.FarPlayerDistance && (distance > MinApproach || distance > GetDistance(player, Position)));

    /// <summary>Sideways only: what appears high above somebody may fall down.</summary>
    static float GetDistance(PlayerEntity player, Vector3 position) => Vector3.Distance(player.Transform.Position, position with { Y = player.Transform.Position.Y });

    /// <summary>
    /// Where a player or a ready-made world has built above the terrain, moves the cell above the highest block and returns that block: the
    /// creature must neither appear in a house nor on its roof.
    /// </summary>
    static BlockData? RaiseToSurface(ref Vector3Int cell)
    {
        if (!WorldEntity.Instance!.Edits.mapOverrideBlocks.TryGetValue(new(cell.X, cell.Z), out var surface) || surface.ShownHeight < cell.Y)
            return null;
        cell = cell with { Y = surface.ShownHeight + 1 };
        return BlockDataBase.Get(surface.ShownBlockId);
    }

    /// <summary>Removes it from the world for good, with a puff of smoke.</summary>
    public void Despawn()
    {
        creatureEntity.OrNull()?.DestroyLPC();
        DieForever();
    }

    /// <summary>Saves are made from the chunks' lists, so this also deletes its record.</summary>
    public void DieForever()
    {
        isDead = true;
        chunk?.RemoveCreature(this);
        CreatureSystem.RemoveActiveCreature(this, isAlsoHide: false);
    }

    IEnumerator DieCoroutine()
    {
        yield return Wait.Seconds(CorpseSeconds);
        // A dead pet may have been dismissed meanwhile.
        if (!HasEntity || creatureEntity!.Runner is null)
            yield break;
        SpawnDrop();
        creatureEntity.DestroyLPC();
        Respawn();
    }
}
