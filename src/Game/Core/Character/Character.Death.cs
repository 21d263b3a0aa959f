using System.Collections;

namespace Tamberlyn.Game;

/// <summary>Death, drops and respawning. Master only.</summary>
public sealed partial class Character
{
    /// <summary>For so long, a respawned villager attacks nobody unless it is hit.</summary>
    const float TruceSeconds = 300;

    /// <summary>It does not respawn.</summary>
    internal bool IsDeathFinal => WorldData.Instance!.isDieForeverCharacter || stats.destroyOnDeath;

    public void Die()
    {
        if (HasEntity)
            WorldEntity.Instance!.StartRoutine(DieCoroutine());
        chunk?.RemoveCharacter(this);
        CharacterSystem.RemoveActiveCharacter(this, isAlsoHide: false);
    }

    public void SpawnDrop() => SpawnDrops(data.drops, $"Character {data.Name}");

    /// <summary>Brings it back elsewhere with full health, unless its death is final.</summary>
    public void Respawn()
    {
        if (IsDeathFinal)
        {
            if (chunk is not null)
                WorldEntity.Instance!.SavedInhabitants.TryRemoveCharacter(chunk, stats);
            return;
        }
        OnRespawnDefaults();
        // Otherwise, whoever kills a robber chooses where it lives.
        Position = Home;
        var cell = GetNewSpawnPos();
        (Position, chunk) = (cell, ChunkProvider.SafeGet(cell.X, cell.Y, cell.Z));
        chunk?.AddCharacter(this);
        if (chunk is { observersCount: > 0 })
            CharacterSystem.AddActiveCharacter(this);
    }

    /// <summary>
    /// For a trader who never walks, its place in the village. Otherwise a dry cell above the terrain in its area, outside the adventure area if its kind avoids that. If it finds
    /// none, the last one tried, or for a robber where it lives.
    /// </summary>
    public Vector3Int GetNewSpawnPos()
    {
        if (data.IsStanding && VillageSystemStandard.FindPlace(stats) is { } place)
            return place;
        var cell = Cell;
        for (var attempt = 0; attempt < MaxRespawnAttempts; attempt++)
        {
            var candidate = GetRespawnCandidate(cell, GetRandomDirection() * RespawnRadius, stats.minAreaSize, stats.maxAreaSize);
            // A robber doesn't come back inside somebody's house.
            if (!IsFlooded(candidate) && !(data.isAvoidSafeArea && WorldEntity.IsInsideAdventureArea(candidate)) && !(data.IsHostile && !OpenLand.Contains(OpenLand.FindStandingCell(candidate))))
                return candidate;
            // Nor far from where it lives.
            if (!data.IsHostile)
                cell = candidate;
        }
        return cell;
    }

    void OnRespawnDefaults()
    {
        (entity, stats.health, behaviourState, isDead, damagedTime) = (null, data.health, null, false, 0);
        (moveState, moveVelocity, worldVelocity) = (MoveState.Walk, default, default);
        // It would be back within a minute, and the player would fight the same robber all night.
        enemyTime = Time.Now + TruceSeconds;
        ClearTargets();
    }

    IEnumerator DieCoroutine()
    {
        yield return Wait.Seconds(CorpseSeconds);
        if (!HasEntity || entity!.Runner is null)
            yield break;
        SpawnDrop();
        entity.DestroyCharacterLPC();
        Respawn();
    }
}
