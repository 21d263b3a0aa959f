using System.Collections;
using Tamberlyn.Session;

namespace Tamberlyn.Game;

/// <summary>Durability and destruction.</summary>
public sealed partial class VehicleEntity
{
    const float WreckSinkSpeed = 1;

    /// <summary>A smaller loss of durability makes no sound.</summary>
    const float MinAudibleDamage = 0.2f;

    /// <summary>Added to the speed of a vehicle, whose position arrives late.</summary>
    const float MaxExplosionOffset = 16;

    bool bPendingDestroy;
    bool hasExploded;

    public float DurabilityRatio => data is null ? 1 : Math.Clamp(state.durability / data.durability, 0, 1);

    /// <summary>The driver's value, for the other peers' damage stage and the master's save.</summary>
    [Networked] private partial float NetworkDurability { get; set; }

    public void SetDurability(float value)
    {
        if (data is null || !float.IsFinite(value))
            return;
        if (state.durability != 0 && state.durability - value >= MinAudibleDamage)
            AudioManager.Existing.OrNull()?.PlayRandomSoundAtPosition(settings.crashSound, Transform.Position);
        state.durability = Math.Min(value, data.durability);
        if (HasStateAuthority)
            NetworkDurability = state.durability;
        visual!.UpdateVisualDamage(DurabilityRatio);
        SetPlaying(burningAudio, DurabilityRatio < VehicleVisual.HighDamageRatio);
    }

    /// <summary>Removes the vehicle in an explosion. Only its owner and the master may.</summary>
    public void DespawnSelf()
    {
        if (Runner is not { } runner || !HasStateAuthority && !HasInputAuthority && !runner.IsMaster)
            return;
        NetworkManager.RPC_ServerSpawnExplosion(runner, Transform.Position, vehicleExplosion: true);
        runner.Despawn(Object);
    }

    /// <summary>Whether to show the explosion that a guest announces for its vehicle. Each has one.</summary>
    internal bool AcceptsExplosion(Vector3 position) =>
        !hasExploded && Vector3.Distance(Transform.Position, position) <= MaxExplosionOffset && (hasExploded = true);

    /// <summary>Runs on the state authority, which alone has accidents. A new authority restarts the countdown.</summary>
    void StartDestroySequence()
    {
        if (bPendingDestroy)
            return;
        bPendingDestroy = true;
        StartRoutine(DestroySequence());
    }

    IEnumerator DestroySequence()
    {
        for (var timer = settings.vehicleDestroyTimer; timer > 0; timer -= Time.Delta)
        {
            state.accumulatedHeight = -WreckSinkSpeed;
            yield return null;
        }
        DespawnSelf();
    }

    void OnNetworkDurabilityChanged(float previous, float current)
    {
        if (!HasStateAuthority)
            SetDurability(current);
    }
}
