namespace Tamberlyn.Game;

/// <summary>A snapshot of one player in one world. Field names are part of the file and network format; new fields may stand anywhere.</summary>
/// <remarks>A background save may be reading a stored record, so replace it instead of changing it.</remarks>
[Serializable]
public sealed partial class PlayerSave
{
    /// <summary>The player's user id; empty if it is not known.</summary>
    public string id = "";
    public int experience;
    public float positionX;
    public float positionY;
    public float positionZ;

    /// <summary>Yaw in degrees.</summary>
    public float rotationX;

    /// <summary>Pitch in degrees.</summary>
    public float rotationY;

    /// <summary>Always 0.</summary>
    public float rotationZ;
    public int health;
    public int thirst;
    public int hunger;
    public int air;
    public bool isCrouch;
    public bool isFly;

    // Null in old records that a host had made of its guests.
    public InventorySave[]? inventory;
    public InventorySave[]? equipment;
    public InventorySave[]? quickbar;
    public PotionSave[]? potionEffects;
    public BuildingSave? building;

    /// <summary>Null for a player who has not slept in a bed, and in older saves.</summary>
    public HomeSave? home;

    /// <summary>The nickname that the master last assigned to the player; null in older saves.</summary>
    public string? nickname;

    // The master keeps these two. They are 0 in older saves.

    /// <summary>How long the player has been in the world, in all sessions.</summary>
    public int playedSeconds;

    /// <summary>From where the player last came; see <see cref="Session.Runner.GetAddressId"/>.</summary>
    public long addressId;

    /// <summary>Who or what killed a dead player; null for a living one, and in older saves.</summary>
    public string? killer;

    /// <summary>A <see cref="PlayerEntity.DeathCause"/>; counts only with a killer.</summary>
    public byte deathCause;

    /// <summary>The chest that a guest has changed at the same time. Null in files.</summary>
    public ChestSave? chest;

    /// <summary>Null in older saves.</summary>
    public LostItemsSave? lostItems;

    public bool HasInventories => quickbar is not null && inventory is not null && equipment is not null;

    /// <summary>A copy for another user id.</summary>
    public PlayerSave CopyFor(string userId)
    {
        var copy = (PlayerSave)MemberwiseClone();
        copy.id = userId;
        return copy;
    }

    public PlayerSave CopyAt(Vector3 position)
    {
        var copy = (PlayerSave)MemberwiseClone();
        (copy.positionX, copy.positionY, copy.positionZ) = (position.X, position.Y, position.Z);
        return copy;
    }

    /// <summary>A copy in which the containers that this record lacks are those of the older record.</summary>
    public PlayerSave FillFrom(PlayerSave older)
    {
        var merged = (PlayerSave)MemberwiseClone();
        merged.inventory ??= older.inventory;
        merged.equipment ??= older.equipment;
        merged.quickbar ??= older.quickbar;
        merged.potionEffects ??= older.potionEffects;
        merged.building ??= older.building;
        return merged;
    }

    /// <summary>The position, moved inside the world if needed. Null if none is saved (all coordinates negative) or it is not finite.</summary>
    public Vector3? GetPosition()
    {
        if (positionX < 0 && positionY < 0 && positionZ < 0 || !float.IsFinite(positionX + positionY + positionZ))
            return null;
        var max = new Vector3(WorldConstants.WorldBlockSizeX - 1, WorldConstants.WorldBlockSizeY - 1, WorldConstants.WorldBlockSizeZ - 1);
        return Vector3.Clamp(new Vector3(positionX, positionY, positionZ), Vector3.Zero, max);
    }
}
