using System.Diagnostics.CodeAnalysis;
using Tamberlyn.Session;

namespace Tamberlyn.Game;

/// <summary>The list of spawned players, and lookups in it.</summary>
public sealed partial class PlayerEntity
{
    static readonly List<PlayerEntity> spawnedPlayers = [];

    [ModuleInitializer]
    internal static void ResetPlayersOnWorldEnd() => WorldLifetime.Ended += spawnedPlayers.Clear;

    /// <summary>Every spawned player, including the local one.</summary>
    public static IReadOnlyList<PlayerEntity> All => spawnedPlayers;

    /// <summary>Whether the local player has spawned.</summary>
    public static bool IsReady => Instance.Exists();

    public static PlayerEntity? GetPlayerByRef(PlayerRef player)
    {
        if (!player.IsNone)
            foreach (var entity in spawnedPlayers)
                if (entity.GetPlayer() == player)
                    return entity;
        return null;
    }

    /// <summary>Also finds a nickname that only looks like this one, which is all that somebody who types it can see.</summary>
    public static PlayerEntity? GetPlayerByNick(string? nick) => string.IsNullOrEmpty(nick) ? null : spawnedPlayers.Find(entity => entity.Nickname.Equals(nick, StringComparison.OrdinalIgnoreCase))
        ?? (NicknameRules.GetSkeleton(nick) is { Length: > 0 } skeleton ? spawnedPlayers.Find(entity => NicknameRules.GetSkeleton(entity.Nickname) == skeleton) : null);

    /// <summary>Only the object itself is searched, because a mount is a child of its rider.</summary>
    public static bool TryGetPlayer(SceneObject? target, [NotNullWhen(true)] out PlayerEntity? player) => (player = target.OrNull()?.Get<PlayerEntity>()) is not null;

    public static PlayerEntity? GetClosestAlivePlayerToPoint(Vector3 position) => FindClosestAlive(position, static (_, _) => true).Player;

    /// <summary>Ignores players inside the adventure area. Without a result, the distance is <see cref="float.MaxValue"/>.</summary>
    public static (PlayerEntity? Player, float Distance) GetClosestAlivePlayerToPointAdventure(Vector3 position) => FindClosestAlive(position, static (player, _) => !player.IsInsideAdventureArea);

    /// <summary>Runs the action for each remote player in the session, including those that are still loading.</summary>
    public static void DoForOthers(Action<PlayerRef> action)
    {
        if (NetworkManager.Instance.OrNull()?.Runner is not { } runner)
            return;
        foreach (var player in runner.ActivePlayers.ToArray())
            if (player != runner.LocalPlayer)
                action(player);
    }

    /// <summary>Whether this player is within the local player's draw distance.</summary>
    bool IsPlayerNear() => Instance is { } local && Vector3.Distance(Transform.Position, local.Transform.Position) < WorldConstants.RadiusDrawChunk * 16;

    internal bool IsInsideAdventureArea => WorldEntity.IsInsideAdventureArea(Floor(Transform.Position));

    internal static Vector3Int Floor(Vector3 point) => new((int)MathF.Floor(point.X), (int)MathF.Floor(point.Y), (int)MathF.Floor(point.Z));

    /// <summary>Ignores a dedicated server's own player, or creatures and villagers would gather around an invisible one.</summary>
    static (PlayerEntity? Player, float Distance) FindClosestAlive(Vector3 position, Func<PlayerEntity, Agent?, bool> filter, Agent? enemy = null)
    {
        (PlayerEntity? Player, float Distance) closest = (null, float.MaxValue);
        foreach (var player in spawnedPlayers)
        {
            var distance = Vector3.Distance(player.Transform.Position, position);
            if (!player.isNetDied && !player.PermaInvisible && distance < closest.Distance && filter(player, enemy))
                closest = (player, distance);
        }
        return closest;
    }
}
