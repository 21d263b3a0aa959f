namespace Tamberlyn.Game;

/// <summary>The player's sound effects. None is sent over the network: every peer derives them from what it sees.</summary>
public sealed partial class PlayerEntity
{
    public PlayerAudioData audioData = null!;

    GroundSounds groundSounds = null!;
    Cooldown damageAudioCooldown = new(0.1f), bubbleAudioCooldown = new(0.1f), splashCooldown = new(1);

    public void Audio_Damage() => PlayThrottled(audioData.damage, ref damageAudioCooldown);

    public void Audio_UnderwaterDamage() => PlayThrottled(audioData.underwaterDamage, ref damageAudioCooldown);

    public void Audio_UnderwaterBubble() => PlayThrottled(audioData.underwaterBubble, ref bubbleAudioCooldown);

    public void AudioWater() => PlayThrottled(audioData.splash, ref splashCooldown);

    public void Audio_Death() => PlayRandomAudio(audioData.death);

    public void Audio_LevelUp() => PlayRandomAudio(audioData.level);

    public void Audio_Fall() => PlayRandomAudio(audioData.fall);

    public void Audio_Swim() => PlayRandomAudio(audioData.swim);

    public void Audio_Attack() => PlayRandomAudio(audioData.attack);

    public void Audio_Eat() => PlayRandomAudio(audioData.eat);

    public void Audio_Drink() => PlayRandomAudio(audioData.drink);

    public void Audio_PickUp() => PlayRandomAudio(audioData.pickUp);

    public void Audio_PlaceBlock(BlockData block) => PlayRandomAudio(block.place);

    public void Audio_UseBlock(BlockData block) => PlayRandomAudio(block.use);

    void SubscribeSounds()
    {
        groundSounds = new GroundSounds(PlayRandomAudio, Audio_Swim);
        Damaged += PlayDamageSound;
        Died += Audio_Death;
        EnteredWater += AudioWater;
        Landed += Audio_Fall;
        AirLost += Audio_UnderwaterBubble;
        LevelChanged += _ =>
        {
            if (IsMine && WorldEntity.Instance is { mode: WorldMode.Survival })
                Audio_LevelUp();
        };
    }

    void PlayDamageSound(DamageSound sound)
    {
        if (sound == DamageSound.Default)
            Audio_Damage();
        else if (sound == DamageSound.Water)
            Audio_UnderwaterDamage();
    }

    void PlayThrottled(AudioClip[] clips, ref Cooldown cooldown)
    {
        if (cooldown.TryStart(Time.Now))
            PlayRandomAudio(clips);
    }

    void PlayRandomAudio(AudioClip[] clips) => AudioManager.Existing.OrNull()?.PlayRandomSoundAtPosition(clips, Transform.Position);
}
