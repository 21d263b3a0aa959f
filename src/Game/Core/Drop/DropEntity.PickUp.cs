using Tamberlyn.Session;

namespace Tamberlyn.Game;

/// <summary>Picking up. The master hands the stack to the first player who asks, so two players never both get it.</summary>
public sealed partial class DropEntity
{
    /// <summary>How long a client waits for the grant before it shows the drop and asks again, in seconds.</summary>
    const float RequestTimeout = 1;

    /// <summary>The distance at which the master still grants a pick-up. Generous, because the player's position arrives late.</summary>
    const float MaxGrantDistance = 8;

    /// <summary>From then on it lies still on every peer.</summary>
    const float MaxFallSeconds = 10;

    /// <summary>The <see cref="Time.Now"/> before which this peer neither picks the drop up nor grants it.</summary>
    float cantTakeTime;

    /// <summary>The local player has read whose it is.</summary>
    bool isOwnerNamed;

    /// <summary>True while this client waits for the master's answer.</summary>
    public bool isPickUpRequested { get; private set; }

    /// <summary>Picks the drop up for the local player, if its delay is over and it fits. Returns whether it did so or asked the master.</summary>
    public bool TriggerAction(PlayerEntity character)
    {
        if (Time.Now < cantTakeTime || drop is null || !character.IsMine || !CanPickUp(character) || !character.Local.IsCanAddItem(drop))
            return false;
        if (IsKeptFrom(character))
        {
            if (!isOwnerNamed)
                PlayerInterface.Notify(texts => string.Format(texts.belongsTo, ForeignText.Isolate(PlayerEntity.GetPlayerByRef(LostBy)!.Nickname)));
            isOwnerNamed = true;
            return false;
        }
        character.Local.LostItemSlots.Touch(this);
        if (HasStateAuthority)
        {
            Runner!.Despawn(Object);
            character.Local.PickUpBlock(drop);
            return true;
        }
        cantTakeTime = Time.Now + RequestTimeout;
        SetPickUpRequested(true);
        NetworkManager.RPC_RequestPickUp(Runner, Object);
        return true;
    }

    /// <summary>Master only: gives the stack to a client and removes the drop.</summary>
    internal void TryGrant(PlayerRef client)
    {
        if (!HasStateAuthority || Time.Now < cantTakeTime || NetworkManager.FindActor(client) is not { } player
            || IsKeptFrom(player) || !player.CanReach(GetNearestHeight(player.Transform.Position.Y), MaxGrantDistance))
            return;
        NetworkManager.GrantPickUp(client, Stack, ToLostItem());
        Runner!.Despawn(Object);
    }

    /// <summary>Master only: what the player has lost waits no longer, also for whoever gets the same id later.</summary>
    internal static void Release(PlayerRef leaver)
    {
        foreach (var entity in spawnedDrops)
            if (entity.HasStateAuthority && entity.LostBy == leaver)
                entity.LostBy = default;
    }

    /// <summary>Where on its way down it may still be for another peer.</summary>
    Vector3 GetNearestHeight(float height) => Age > MaxFallSeconds ? Location : Location with { Y = Math.Clamp(height, Math.Min(Location.Y, Position.Y), Math.Max(Location.Y, Position.Y)) };

    /// <summary>Whether it waits for another player in the world, who has lost it by dying.</summary>
    bool IsKeptFrom(PlayerEntity player) => PlayerEntity.GetPlayerByRef(LostBy) is { } owner && owner != player;

    static bool CanPickUp(PlayerEntity player) => !player.isNetDied && player.stateData.health > 0;

    /// <summary>The model disappears with the request, so that a pick-up does not feel the latency.</summary>
    void SetPickUpRequested(bool value)
    {
        isPickUpRequested = value;
        dropParent.SceneObject.SetActive(!value);
    }
}
