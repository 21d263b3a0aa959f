/*
 * Tracks one charge from press to release and plays its sounds. TryCharge calls SetCharging and
 * then copies the weapon's two flags; EndCharge calls Reset.
 */
namespace Tamberlyn.Game;

public sealed partial class PlayerActions
{
    /// <summary>The charge of the held ranged weapon.</summary>
    public partial struct RangedInfo
    {
        /// <summary>
        /// Set by SetCharging and cleared by Reset, so holding a weapon alone does not set it.
        /// </summary>
        public bool isRangedWeaponInHands;
        public bool IsAutoFire;
        /// <summary>
        /// Reset leaves this alone, because TryShoot ends the charge before Shoot reads it.
        /// </summary>
        public bool DestroyProjectilesOnImpact;

        /// <summary>When the charge began; infinite after it has ended.</summary>
        public float chargeTime;

        /// <summary>
        /// Needs both tests: a refused charge, like a new struct, has a finite time but no flag.
        /// </summary>
        public readonly bool IsCharging() => isRangedWeaponInHands && !float.IsPositiveInfinity(chargeTime);

        public void SetCharging()
        {
            TryMakeSoundCharge();
            (isRangedWeaponInHands, chargeTime) = (true, Time.Now);
        }

        /// <summary>Records a refused charge. The state stays idle.</summary>
        public void SetListenNextInput() => chargeTime = Time.Now;

        public void Reset(bool playsShotSound = true)
        {
            // Must run before IsAutoFire is cleared. AutoFire has already played a sound for each
            // shot.
            if (playsShotSound && !IsAutoFire)
                TryMakeSoundShot();
            (isRangedWeaponInHands, IsAutoFire, chargeTime) = (false, false, float.PositiveInfinity);
        }

        public static void TryMakeSoundCharge() => PlayRandom(LocalPlayer.Instance?.Actions.RangedWeapon?.chargeSounds);

        public static void TryMakeSoundShot() => PlayRandom(LocalPlayer.Instance?.Actions.RangedWeapon?.shotSounds);

        static void PlayRandom(AudioClip[]? clips)
        {
            if (clips is { Length: > 0 })
                AudioManager.Existing.OrNull()?.PlaySound(clips[Random.Shared.Next(clips.Length)]);
        }
    }
}
