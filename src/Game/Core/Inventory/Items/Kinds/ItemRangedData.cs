namespace Tamberlyn.Game;

/// <summary>A weapon that fires projectiles.</summary>
public sealed class ItemRangedData : ItemWeaponData
{
    /// <summary>The projectile's speed.</summary>
    public float firePower;

    /// <summary>Keeps firing while the button is held.</summary>
    public bool Autofire;
    public bool DestroyProjectilesOnImpact;

    /// <summary>The ammunition types it accepts.</summary>
    public ItemWeaponData[] ammo = [];
    public AudioClip[] shotSounds = [];
    public AudioClip[] chargeSounds = [];
}
