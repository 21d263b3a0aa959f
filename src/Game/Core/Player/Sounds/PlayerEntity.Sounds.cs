/*
 * Connects the player's events and direct calls to PlayerSounds, which plays clips at the player's
 * position. SubscribeSounds hooks up damage, death, water entry and level changes; the public
 * Audio_ methods wait for a caller. Damage, bubbles and splashes pass through cooldowns, while the
 * others play on every call.
 */
namespace Tamberlyn.Game;

/// <summary>When the player's sounds are played. None is sent over the network: every peer derives them from what it sees.</summary>
public sealed partial class PlayerEntity
{
    public PlayerSounds sounds => field ??= new(Transform);

    /// <summary>
    /// Kept in PlayerSounds, where it starts as null: assign it before any sound that reads it.
    /// </summary>
    public PlayerAudioData audioData { get => sounds.Data; set => sounds.Data = value; }

    void Audio_Damage() => sounds.PlayDamage(isUnderwater: false);

    void Audio_UnderwaterDamage() => sounds.PlayDamage(isUnderwater: true);

    public void Audio_UnderwaterBubble() => sounds.PlayBubbles();

    void AudioWater() => sounds.PlaySplash();

    void Audio_Death() => sounds.PlayRandomAudio(audioData.death);

    void Audio_LevelUp() => sounds.PlayRandomAudio(audioData.level);

    public void Audio_Fall() => sounds.PlayRandomAudio(audioData.fall);

    public void Audio_Attack() => sounds.PlayRandomAudio(audioData.attack);

    public void Audio_Eat() => sounds.PlayRandomAudio(audioData.eat);

    public void Audio_Drink() => sounds.PlayRandomAudio(audioData.drink);

    public void Audio_PickUp() => sounds.PlayRandomAudio(audioData.pickUp);

    public void Audio_PlaceBlock(BlockData block) => sounds.PlayRandomAudio(block.place);

    public void Audio_UseBlock(BlockData block) => sounds.PlayRandomAudio(block.use);

    /// <summary>
    /// Call it once per player: a second call would add every handler again, and a death would
    /// sound twice.
    /// </summary>
    void SubscribeSounds()
    {
        Damaged += PlayDamageSound;
        Died += Audio_Death;
        EnteredWater += AudioWater;
        LevelChanged += _ =>
        {
            if (IsMine && WorldEntity.Instance is { mode: WorldMode.Survival })
                Audio_LevelUp();
        };
    }

    /// <summary>
    /// Any other DamageSound value stays silent.
    /// </summary>
    void PlayDamageSound(DamageSound sound)
    {
        if (sound == DamageSound.Default)
            Audio_Damage();
        else if (sound == DamageSound.Water)
            Audio_UnderwaterDamage();
    }
}
