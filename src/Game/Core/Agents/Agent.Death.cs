using System.Collections;
using Tamberlyn.Session;

namespace Tamberlyn.Game;

/// <summary>Where an agent can be hurt, its corpse, its drops and where it respawns.</summary>
public abstract partial class Agent
{
    protected const float CorpseSeconds = 2;
    protected const int RespawnRadius = 64;
    protected const int MaxRespawnAttempts = 16;

    const float MaxNoticeDistance = 32;

    public static bool CanBeHurtAt(Vector3 position) =>
        WorldEntity.Instance is { modeData.noPvE: false } && !WorldEntity.IsInsideAdventureArea(Vector3.Round(position, MidpointRounding.ToNegativeInfinity));

    /// <summary>Whether the world lets an agent at that position be hurt. If not, the local player is shown the notice when near.</summary>
    public static bool AllowsHitAt(Vector3 position, string notice)
    {
        if (CanBeHurtAt(position))
            return true;
        if (PlayerEntity.Instance?.CanReach(position, MaxNoticeDistance) == true)
            LocalPlayer.Instance?.playerInterface.privateMessageView.SendPrivateMessage(notice);
        return false;
    }

    /// <summary>A dead agent is no longer simulated, but must not hang in the air. Runs until its object is gone.</summary>
    /// <param name="follow">Moves the scene object after the body.</param>
    public IEnumerator DropCorpse(Action follow)
    {
        for (var speed = 0f; ; speed -= MovePhysics.Gravity * Time.Delta)
        {
            yield return null;
            var step = -MathF.Min((IsInWater ? MathF.Min(speed, 1) : speed) * Time.Delta, 0.9f);
            MovePhysics.ClampDisplacementY(Position, Size, ref step, isGrounded: false);
            Position = ClampToWorld(Position + Vector3.UnitY * MathF.Min(step, 0));
            follow();
        }
    }

    /// <summary>The cell above the terrain at that distance, mirrored at the world's edges and clamped into an area.</summary>
    protected static Vector3Int GetRespawnCandidate(Vector3 origin, Vector3 distance, Vector3Int minArea, Vector3Int maxArea)
    {
        var point = Vector3.Round(origin + distance, MidpointRounding.ToNegativeInfinity);
        point = Clamp(new(Mirror(point.X, WorldConstants.WorldBlockSizeX - 1), 0, Mirror(point.Z, WorldConstants.WorldBlockSizeZ - 1)));
        return Vector3Int.Truncate(Clamp(point with { Y = PerlinNoise.GetHeightMap((int)point.X, (int)point.Z) + 1 }));

        Vector3 Clamp(Vector3 value) => ClampToWorld(Vector3.Min(Vector3.Max(value, minArea), maxArea));

        static float Mirror(float value, int max) => value < 0 ? -value : value > max ? 2 * max - value : value;
    }

    /// <summary>Whether a cell above the terrain is in a liquid, also where the chunk is not generated yet.</summary>
    protected static bool IsFlooded(Vector3Int cell) =>
        ChunkProvider.SafeGet(cell.X, cell.Y, cell.Z) is { isFilledBlockData: false } && WorldEntity.Instance!.Edits.GetRecordedChange(cell) is null
            ? cell.Y <= PerlinNoise.WaterLevel
            : BlockDataBase.Get(WorldEntity.Instance!.Edits.GetExpectedBlock(cell)) is { IsLiquidRelated: true };

    /// <summary>Rolls the drops and spawns them where the agent is now. Master only.</summary>
    /// <param name="owner">Names the definition in the error about a drop without an item.</param>
    protected void SpawnDrops(DropData[] drops, string owner)
    {
        if (!NetworkManager.IsMasterClient || WorldEntity.Instance is not { modeData.noDrop: false })
            return;
        var position = Center;
        foreach (var drop in drops)
            if (drop.baseData is null)
                Log.Error($"{owner} have empty drop");
            else if (drop.dropProbability >= Random.Shared.NextSingle() && drop.GetSlotData() is var slot)
                DropEntity.SpawnSoon(slot, position, takeDelay: -1, isRandom: true, source != 0 ? source : killer ?? DropEntity.NaturalSource);
    }
}
