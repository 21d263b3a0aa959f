/*
 * Turns held and pressed keys into changes to the day clock, the player's state and the inventory.
 * HandleShortcutKeys settles fast-forwarding first and then, in test builds with keyboard input
 * enabled, goes on to the developer keys. SetFastForward compares the wish with isFastForwarding,
 * so the clock's speed is set only when that state changes.
 */
namespace Tamberlyn.Game;

/// <summary>The key that fast-forwards the day in creative play, and the developer keys of test builds.</summary>
public sealed partial class PlayerActions
{
    bool isFastForwarding;

    /// <summary>While it is held, letters are developer keys and open no window.</summary>
    public static bool IsDeveloperModifierHeld => Config.TestBuild && Input.GetKey(Key.RightAlt);

    void HandleShortcutKeys(bool canInteract)
    {
        // Runs even if canInteract is false, because passing false is what ends a fast-forward
        // whose key is still held.
        SetFastForward(canInteract && KeyboardInput.IsInputEnable() && (Entity.IsCreativePlay || Config.TestBuild) && Keys.Instance.passTime.IsHeld);
        if (Config.TestBuild && KeyboardInput.IsInputEnable())
            HandleDeveloperKeys();
    }

    /// <summary>Master only, as its clock is authoritative.</summary>
    void SetFastForward(bool isEnabled)
    {
        if (isEnabled == isFastForwarding || !NetworkManager.IsMasterClient)
            return;
        isFastForwarding = isEnabled;
        LightDayNight.Instance.OrNull()?.SetTimeSpeed(isEnabled ? LightDayNight.FastForwardSpeed : 1);
    }

    void HandleDeveloperKeys()
    {
        var isControlHeld = Input.GetKey(Key.LeftControl);
        if (isControlHeld && Input.GetKey(Key.LeftShift) && Input.KeyDown(Key.A))
        {
            Entity.stateData.visible = !Entity.stateData.visible;
            Log.Info("Change model visibility");
        }
        // The keys below need the modifier, while the visibility toggle above works without it.
        if (!IsDeveloperModifierHeld)
            return;
        if (isControlHeld && Input.KeyDown(Key.R))
        {
            player.SetCursorLocked(!Input.CursorLock);
            Log.Info($"Remote control is {!Input.CursorLock}");
        }
        if (Input.KeyDown(Key.O))
            Entity.stateData.visible = true;
        if (Input.KeyDown(Key.L))
            Entity.DamageSelf(1);
        // N hides and M shows. The argument is true only if M went down, so M wins when both do.
        if (Input.KeyDown(Key.N) || Input.KeyDown(Key.M))
            player.playerInterface.SceneObject.SetActive(Input.KeyDown(Key.M));
        if (Input.KeyDown(Key.T))
            SetTime();
        if (Input.KeyDown(Key.I))
            AddTestItem();
        if (Input.GetKey(Key.Z))
        {
            var (sin, cos) = MathF.SinCos(Random.Shared.NextSingle() * MathF.Tau);
            // The square root spreads the kicks evenly over a disc of radius 1: a random 0.25
            // gives 0.5, so a quarter of them fall in the inner half, which has a quarter of the
            // area.
            var radius = MathF.Sqrt(Random.Shared.NextSingle());
            player.controller.TryKick(new Vector3(sin * radius, 5, cos * radius));
        }
    }

    static void SetTime()
    {
        if (LightDayNight.Instance.OrNull() is not { } clock)
            return;
        clock.realtimeCurrent += 0.25f;
        Log.Info($"LightDayNight.Instance.realtimeCurrent: {clock.realtimeCurrent}");
    }

    void AddTestItem()
    {
        var items = ItemDataBase.Instance!;
        player.AddToInventory(SlotProvider.Create(items.map, 1), SlotProvider.Create(BlockDataBase.Instance.dynamite, 64), SlotProvider.Create(items.bucketWater, 64));
    }
}
