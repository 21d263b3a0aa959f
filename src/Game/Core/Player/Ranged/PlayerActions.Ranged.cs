using System.Collections;

namespace Tamberlyn.Game;

/// <summary>Ranged weapons: holding the action charges and releasing it shoots. An automatic weapon fires while the action is held.</summary>
public sealed partial class PlayerActions
{
    /// <summary>How far in front of the eyes a projectile starts.</summary>
    const float MuzzleDistance = 0.52f;

    // The range in which a third-person shot meets the crosshair, in blocks. The minimum keeps it from flying sideways.
    const int MinConvergenceDistance = 2;
    const int MaxConvergenceDistance = 64;

    /// <summary>Seconds that it takes to draw the weapon.</summary>
    const float animationDuration = 0.5f;
    const float TrembleRadius = 0.002f;
    const int TrembleFrames = 3;

    public RangedInfo rangedInfo;

    /// <summary>The ammunition of the next shot.</summary>
    ItemWeaponData? ammo;

    /// <summary>The pull-back or the automatic fire.</summary>
    Routine? chargeRoutine;

    public ItemRangedData? RangedWeapon => player.HandData as ItemRangedData;

    bool IsRangedWeapon() => RangedWeapon is not null;

    void SelectAmmo() => ammo = FindAmmo();

    int GetDamage() => RangedWeapon!.hitDamage + ammo!.hitDamage + GetEnchantmentEffect(player.HandSlot) + player.GetEffectValue(ItemPotionData.PotionType.Power);

    /// <summary>The speed of the projectile, in blocks per second.</summary>
    float GetSpeed() => RangedWeapon!.firePower;

    int GetAmmoId() => ammo!.GetID();

    /// <summary>Called in every held frame. True in the frame in which a charge begins.</summary>
    bool TryCharge()
    {
        if (RangedWeapon is not { } weapon || rangedInfo.IsCharging())
            return false;
        if (FindAmmo() is null)
        {
            // The cheapest comes last. A spear is its own ammunition.
            if (weapon.ammo[^1] is var needed && needed != weapon)
                PlayerInterface.Notify(texts => string.Format(texts.questHintFirst, needed.GetTranslatedTitle()));
            rangedInfo.SetListenNextInput();
            return false;
        }
        rangedInfo.SetCharging();
        (rangedInfo.IsAutoFire, rangedInfo.DestroyProjectilesOnImpact) = (weapon.Autofire, weapon.DestroyProjectilesOnImpact);
        ShowRedCrosshire(true);
        if (weapon.Autofire)
            chargeRoutine = Entity.StartRoutine(AutoFire(weapon.hitDelay));
        else
            StartRangedAnimation();
        return true;
    }

    /// <summary>Called when the action is released. False if nothing was charged.</summary>
    bool TryShoot()
    {
        if (!rangedInfo.IsCharging())
            return false;
        var isAutoFire = rangedInfo.IsAutoFire;
        // First, because the shot's sound belongs to a weapon that may be thrown away with the shot.
        EndCharge(playsShotSound: true);
        if (!isAutoFire)
        {
            // Read first, because a spear may leave the hand.
            var delay = GetItemSpeed();
            if (TryFire())
                _lastHit = Time.Now + delay;
        }
        return true;
    }

    /// <summary>Ends a charge without a shot.</summary>
    public void CancelCharge()
    {
        if (rangedInfo.IsCharging())
            EndCharge(playsShotSound: false);
    }

    void EndCharge(bool playsShotSound)
    {
        StopRangedAnimation();
        ShowRedCrosshire(false);
        rangedInfo.Reset(playsShotSound);
    }

    void StartRangedAnimation() => chargeRoutine = Entity.StartRoutine(AnimateRanged());

    /// <summary>Also ends automatic fire.</summary>
    void StopRangedAnimation()
    {
        Entity.StopRoutine(chargeRoutine);
        player.firstPersonHand.SetDrawProgress(0, default);
    }

    void ShowRedCrosshire(bool value) => player.playerInterface.mainView.SetRedCrosshairVisible(value);

    bool TryFire()
    {
        SelectAmmo();
        if (ammo is null)
            return false;
        Shoot();
        return TryConsumeAmmo();
    }

    /// <summary>The first of the weapon's ammunition types that the player carries. Enchanted ones don't count.</summary>
    internal ItemWeaponData? FindAmmo()
    {
        foreach (var candidate in RangedWeapon?.ammo ?? [])
            if (FindAmmoSlot(candidate).Container is not null)
                return candidate;
        return null;
    }

    /// <summary>The held slot comes first, so that the spear that is thrown is the one in hand.</summary>
    (Inventory? Container, int Index) FindAmmoSlot(ItemWeaponData? type)
    {
        if (IsUsable(player.HandSlot))
            return (player.QuickBar, Array.IndexOf(player.QuickBar.SlotArray, player.HandSlot));
        foreach (var container in (ReadOnlySpan<Inventory>)[player.QuickBar, player.Inventory])
            for (var i = 0; i < container.SlotArray.Length; i++)
                if (IsUsable(container.SlotArray[i]))
                    return (container, i);
        return default;

        bool IsUsable(Slot? slot) => slot is { count: > 0 } and not SlotItem { enchantment: > 0 } && type is not null && slot.baseData == type;
    }

    bool TryConsumeAmmo()
    {
        if (FindAmmoSlot(ammo) is not ({ } container, var index))
            return false;
        if (Entity.isGodMode || WorldEntity.Instance is not { modeData.noCreative: true })
            return true;
        var slot = container.SlotArray[index];
        if (--slot.count > 0)
            container.Update(slot, index);
        else
            container.Clear(index);
        return true;
    }

    void Shoot()
    {
        var (weapon, eyes) = (RangedWeapon!, player.camera!.Transform);
        var (durability, enchantment) = weapon.maxDurability > 0 && player.HandSlot is SlotItem slot ? (slot.durability, slot.enchantment) : (-1, 0);
        // The enchantment counts twice on purpose: GetDamage includes it too.
        var (speed, damage, ammoId, hideOnImpact) = (GetSpeed(), GetDamage() + enchantment, GetAmmoId(), rangedInfo.DestroyProjectilesOnImpact);
        var direction = GetShotDirection();
        var (position, rotation) = (eyes.Position + direction * MuzzleDistance, Angles.LookRotation(direction, eyes.Up));
        NetworkManager.AddNetworkStageCallback(() => ProjectileEntity.Spawn(position, rotation, speed, damage, ammoId, weapon.hitForce, durability, enchantment, hideOnImpact));
        if (player.viewState == PlayerViewState.ThirdBack)
            player.ForceRotate(player._rotationX, player._rotationY);
        Entity.animator.hands.OrNull()?.Play("recoil", layer: 1, 0);
        Entity.Audio_Attack();
    }

    /// <summary>The camera behind the player looks past the shoulder, so the shot converges on what is under the crosshair.</summary>
    Vector3 GetShotDirection()
    {
        var eyes = player.camera!.Transform;
        if (player.viewState != PlayerViewState.ThirdBack || Camera.Main is not { } view)
            return eyes.Forward;
        var ray = player.cameras.ToAimRay(view.CenterRay);
        var distance = BlockRaycast.March(ray, MaxConvergenceDistance, testsStartCell: false, isCatchSeaPlant: false) is { IsHit: true } block
            ? Vector3.Distance(ray.Origin, block.Point) : MaxConvergenceDistance;
        var info = new HitInfo { origin = ray.Origin, direction = ray.Direction };
        RaycastEntities(ref info, distance, distance, sparesOwnAnimals: false);
        return Vector3.Normalize(ray.Origin + ray.Direction * Math.Max(info.isHitEntity ? info.hit.Distance : distance, MinConvergenceDistance) - eyes.Position);
    }

    /// <summary>Draws the weapon, then lets it tremble.</summary>
    IEnumerator AnimateRanged()
    {
        for (var progress = 0f; progress < 1;)
        {
            progress = Math.Min(progress + Time.Delta / animationDuration, 1);
            player.firstPersonHand.SetDrawProgress(progress, default);
            yield return null;
        }
        while (true)
        {
            var random = new Vector3(Random.Shared.NextSingle(), Random.Shared.NextSingle(), Random.Shared.NextSingle());
            player.firstPersonHand.SetDrawProgress(1, (random * 2 - Vector3.One) * TrembleRadius);
            for (var i = 0; i < TrembleFrames; i++)
                yield return null;
        }
    }

    IEnumerator AutoFire(float interval)
    {
        for (var remaining = interval; ;)
        {
            yield return null;
            if ((remaining -= Time.Delta) > 0)
                continue;
            if (!TryFire())
                yield break;
            // The overshoot is carried over, so that the rate of fire does not depend on the frame rate.
            remaining = Math.Max(remaining + interval, 0);
            RangedInfo.TryMakeSoundShot();
        }
    }
}
