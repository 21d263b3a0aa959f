namespace Tamberlyn.Game;

/// <summary>Plays a player's sounds at its position, with a minimum gap between those that may come in bursts.</summary>
public sealed class PlayerSounds
{
    readonly Transform player;
    readonly GroundSounds groundSounds;
    Cooldown damageAudioCooldown = new(0.1f), bubbleAudioCooldown = new(0.1f), splashCooldown = new(1);

    public PlayerSounds(Transform player)
    {
        this.player = player;
        groundSounds = new GroundSounds(PlayRandomAudio, () => PlayRandomAudio(Data.swim));
    }

    public PlayerAudioData Data { get; set; } = null!;

    /// <summary>Plays one of the variants.</summary>
    public void PlayRandomAudio(AudioClip[] clips) => AudioManager.Existing.OrNull()?.PlayRandomSoundAtPosition(clips, player.Position);

    public void PlayDamage(bool isUnderwater) => PlayThrottled(isUnderwater ? Data.underwaterDamage : Data.damage, ref damageAudioCooldown);

    public void PlayBubbles() => PlayThrottled(Data.underwaterBubble, ref bubbleAudioCooldown);

    public void PlaySplash() => PlayThrottled(Data.splash, ref splashCooldown);

    /// <summary>Called every frame while the player's steps can be heard.</summary>
    public void UpdateSteps() => groundSounds.CreateStepSound(player.Position, Time.Now);

    void PlayThrottled(AudioClip[] clips, ref Cooldown cooldown)
    {
        if (cooldown.TryStart(Time.Now))
            PlayRandomAudio(clips);
    }
}
