namespace Tamberlyn.Game;

/// <summary>A saved world belongs to the player who opens it, even if that player's key was lost or stayed on another computer, or the nickname has changed.</summary>
public sealed partial class WorldEntity
{
    /// <summary>
    /// Gives a host whom the world does not know the record of the player who hosted it before, and makes the host the owner of that player's animals
    /// and vehicles. The old record stays: if this is a friend's copy of the world, its player may join.
    /// </summary>
    /// <param name="state">The save's state, before it is applied.</param>
    /// <param name="lastHostId">The user id of the player who saved the world; empty in older saves.</param>
    /// <param name="nickname">The host's present nickname.</param>
    static void AdoptHostRecord(WorldState state, string lastHostId, string nickname)
    {
        var id = SessionManager.UserId;
        // Older saves list the player who created the world first.
        var record = state.Players.GetValueOrDefault(id) ?? state.Players.GetValueOrDefault(lastHostId) ?? (lastHostId.Length == 0 ? state.Players.Values.FirstOrDefault() : null);
        if (record is null)
            return;
        if (record.id != id)
            Log.Info($"This world was saved by {record.nickname ?? "a player"} with another key. Their belongings now are {nickname}'s");
        var others = state.Players.Values.Where(other => other is not null && other.id != id && other.id != record.id).ToArray();
        state.Players[id] = record.CopyFor(id);
        foreach (var creature in state.Creatures.Values.SelectMany(static creatures => creatures ?? []))
            if (creature is { isTamed: true } && BelongsToHost(creature.masterNick))
                (creature.masterNick, creature.masterId) = (nickname, id);
        state.Vehicles = state.Vehicles.ConvertAll(vehicle => BelongsToHost(vehicle.ownerName) ? vehicle with { ownerName = nickname, ownerId = id } : vehicle);

        // If nobody else has been here, it is the host's under whatever name.
        bool BelongsToHost(string? owner) => !string.IsNullOrEmpty(owner) && (others.Length == 0 || owner == record.nickname && !Array.Exists(others, other => other.nickname == owner));
    }
}
