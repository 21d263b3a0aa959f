namespace Tamberlyn.Game;

/// <summary>A weapon that shoots.</summary>
public sealed class ItemRangedData : ItemWeaponData
{
    /// <summary>The projectile's speed.</summary>
    public float firePower;

    /// <summary>Goes on shooting while held.</summary>
    public bool Autofire;
    public bool DestroyProjectilesOnImpact;

    /// <summary>The ammunition it takes.</summary>
    public ItemWeaponData[] ammo = [];
    public AudioClip[] shotSounds = [];
    public AudioClip[] chargeSounds = [];
}
