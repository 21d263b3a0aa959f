/*
 * Hits the block at a stored position every 0.3 seconds while the button is pressed. Init supplies
 * the position and comes first; the pointer methods only set a flag, and OnFrame does the hitting,
 * from the sound to the cracks or the break.
 */
namespace Tamberlyn.Game;

/// <summary>Breaks one given block by repeated hits while it is held, wherever the player is aiming. For the tutorial.</summary>
public sealed class DestroyBlockButton : Component, IPointerDown, IPointerUp
{
    const int DamageMultiplier = 3;
    const float HitDelaySeconds = 0.3f;

    Vector3Int _position;
    float _nextHit;
    bool _buttonPressed;

    /// <summary>
    /// The first delay runs from Init, not from the press.
    /// </summary>
    public void Init(Vector3Int position) => (_position, _nextHit) = (position, Time.Now + HitDelaySeconds);

    public void OnPointerDown(PointerEvent pointer) => _buttonPressed = true;

    public void OnPointerUp(PointerEvent pointer) => _buttonPressed = false;

    /// <summary>
    /// Otherwise a button hidden while held could go on hitting when it is shown again.
    /// </summary>
    protected override void OnDisable() => _buttonPressed = false;

    protected override void OnFrame()
    {
        if (!_buttonPressed || Time.Now < _nextHit || LocalPlayer.Instance is not { } player)
            return;
        var id = BlockProvider.GetIgnorePerlin(_position);
        // The timer stays untouched here, so a block that appears later is hit without delay.
        if (BlockUtil.IsAir(id) || BlockDataBase.Get(id) is not { } block)
            return;
        _nextHit = Time.Now + HitDelaySeconds;
        AudioManager.Instance.PlayRandomSoundAtPosition(block.impact, _position);
        var damage = BlockDamageSystem.Instance.GetOrCreateBlockDamage(_position);
        var cracks = player.playerInterface.destructionView;
        if (!damage.TakeDamage(DamageMultiplier * player.Entity.configData.baseDamage))
        {
            cracks?.Show(damage);
            return;
        }
        damage.BreakBlock();
        cracks?.Hide();
    }
}
