/*
 * Creates five touch buttons and connects them to the game in two ways. Jump, up and down are
 * held, and write isJumping and height into a MobileInputView; crouch and fly are switches that
 * call MainView when clicked. Bind has to run before the first frame with a local player, because
 * OnFrame then hands that player's state to ShowState, which needs the buttons and sprite pairs
 * that Bind creates.
 */
namespace Tamberlyn.Game;

/// <summary>
/// The touch buttons under the right thumb. They follow the local player's move state: jump and crouch on the ground, up and down
/// in water and in the air, and the fly switch wherever flying is allowed.
/// </summary>
public sealed class ActionButtons : Component
{
    /// <summary>
    /// Places are measured from the lower right corner. Jump and up share the main place, crouch
    /// and down the second one; ShowState keeps two buttons that share a place from being visible
    /// together.
    /// </summary>
    static readonly (Vector2 Position, float Size) main = (new(0, 70), 168);
    static readonly (Vector2 Position, float Size) second = (new(-176, 0), 132);
    static readonly (Vector2 Position, float Size) third = (new(-18, 258), 120);

    ButtonPressedEvent jump = null!, up = null!, down = null!;
    Button crouch = null!, fly = null!;
    Image crouchImage = null!, flyImage = null!;
    Sprite?[] crouchSprites = [], flySprites = [];

    public static ActionButtons Build(Transform parent) =>
        Ui.Rect(parent, nameof(ActionButtons)).Pin(Vector2.UnitX, new(-48, 40), new(308, 378)).SceneObject.Add<ActionButtons>();

    /// <summary>Creates the buttons, which write into the given view.</summary>
    public void Bind(MobileInputView input)
    {
        jump = AddHoldButton("JumpButton", "jumpButton", main, isHeld => input.isJumping = isHeld);
        up = AddHoldButton("UpButton", "upButton", main, isHeld => input.height = isHeld ? 1 : 0);
        down = AddHoldButton("DownButton", "downButton", second, isHeld => input.height = isHeld ? -1 : 0);
        // The view's ResetInput calls Up on these. The two switches keep nothing in the view, so
        // they are left out.
        input.buttonPressedEvents = [jump, up, down];
        (crouch, crouchImage, crouchSprites) = AddSwitch("CrouchButton", "sneakButton", second, static () => MainView.Instance?.SetSitButtonActive());
        (fly, flyImage, flySprites) = AddSwitch("FlyButton", "flyButton", third, static () => MainView.Instance?.SetFlyButtonVisible());
        // Stands until OnFrame finds a local player with a controller.
        ShowState(PlayerMoveState.Walk, canFly: true, isCrouching: false);
    }

    protected override void OnFrame()
    {
        if (LocalPlayer.Instance is { controller: { } controller } player)
            ShowState(controller.playerMoveState, player.CanFly, controller.IsCrouchRequested);
    }

    void ShowState(PlayerMoveState state, bool canFly, bool isCrouching)
    {
        var isFloating = state is PlayerMoveState.Swim or PlayerMoveState.Fly;
        jump.SceneObject.SetActive(!isFloating);
        // While mounted, both buttons of the second place are hidden, since down needs a floating
        // state.
        crouch.SceneObject.SetActive(!isFloating && state != PlayerMoveState.Mounted);
        up.SceneObject.SetActive(isFloating);
        down.SceneObject.SetActive(isFloating);
        // A player who is already flying keeps the switch even if canFly is false.
        fly.SceneObject.SetActive(canFly || state == PlayerMoveState.Fly);
        crouchImage.Sprite = crouchSprites[isCrouching ? 1 : 0];
        flyImage.Sprite = flySprites[state == PlayerMoveState.Fly ? 1 : 0];
    }

    Image AddImage(string name, string sprite, (Vector2 Position, float Size) placement)
    {
        var image = Ui.Icon(Transform, sprite).Named(name);
        image.RaycastTarget = true;
        image.Rect.Pin(Vector2.UnitX, placement.Position, new(placement.Size));
        return image;
    }

    ButtonPressedEvent AddHoldButton(string name, string sprite, (Vector2, float) placement, Action<bool> setHeld)
    {
        var image = AddImage(name, sprite, placement);
        var button = image.SceneObject.Add<ButtonPressedEvent>();
        (button.imageButton, button.normalSprite, button.pressedSprite) = (image, image.Sprite, Theme.Current.Sprite(sprite + "Pressed"));
        button.enterEvent.AddListener(() => setHeld(true));
        button.exitEvent.AddListener(() => setHeld(false));
        // Also raised when the button hides under the finger.
        button.upEvent.AddListener(() =>
        {
            // Jump, for example, hides when the player starts to swim. Without this, isJumping
            // could stay true with no visible button to clear it.
            setHeld(false);
            image.Sprite = button.normalSprite;
        });
        return button;
    }

    (Button, Image, Sprite?[]) AddSwitch(string name, string sprite, (Vector2, float) placement, Action onClick)
    {
        var image = AddImage(name, sprite, placement);
        var button = image.SceneObject.Add<Button>();
        button.IsNavigable = false;
        button.OnClick.AddListener(onClick);
        // Index 0 is the normal sprite and 1 the active one, as ShowState expects.
        return (button, image, [image.Sprite, Theme.Current.Sprite(sprite + "Pressed")]);
    }
}
