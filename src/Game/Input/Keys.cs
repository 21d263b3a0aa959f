namespace Tamberlyn.Game;

/// <summary>The key and mouse bindings, loaded from "Settings/Keys".</summary>
public sealed class Keys
{
    static Keys? instance;

    public KeyBinding forward = null!;
    public KeyBinding back = null!;
    public KeyBinding left = null!;
    public KeyBinding right = null!;
    public KeyBinding jump = null!;
    public KeyBinding sprint = null!;
    public KeyBinding crouch = null!;
    public KeyBinding fly = null!;

    // While swimming or flying.
    public KeyBinding up = null!;
    public KeyBinding down = null!;

    /// <summary>Hold to break blocks and attack.</summary>
    public KeyBinding hit = null!;

    /// <summary>Places blocks and opens doors.</summary>
    public KeyBinding use = null!;
    public KeyBinding pick = null!;

    /// <summary>Drops the held stack.</summary>
    public KeyBinding drop = null!;

    /// <summary>Hold to fast-forward the time of day.</summary>
    public KeyBinding passTime = null!;

    /// <summary>Switches the microphone on and off, in online worlds.</summary>
    public KeyBinding microphone = null!;

    /// <summary>Joins and leaves the voice chat, in online worlds.</summary>
    public KeyBinding voiceChat = null!;

    /// <summary>Cycles through first person, the view from behind and the view from the front.</summary>
    public KeyBinding cameraView = null!;

    // Hold to move the camera behind the player.
    public KeyBinding zoomIn = null!;
    public KeyBinding zoomOut = null!;

    /// <summary>Opens the list of emotes.</summary>
    public KeyBinding emotes = null!;
    public KeyBinding wave = null!;

    // Each opens a window, and closes it again.
    public KeyBinding inventory = null!;
    public KeyBinding craft = null!;
    public KeyBinding equipment = null!;
    public KeyBinding map = null!;
    public KeyBinding quests = null!;
    public KeyBinding friends = null!;
    public KeyBinding powerUps = null!;
    public KeyBinding character = null!;
    public KeyBinding shop = null!;
    public KeyBinding buildings = null!;

    // While a building is positioned or built.
    public KeyBinding placeBuilding = null!;
    public KeyBinding rotateBuilding = null!;
    public KeyBinding rotateBuildingBack = null!;
    public KeyBinding finishBuilding = null!;
    public KeyBinding abandonBuilding = null!;

    // Test builds only.
    public KeyBinding buildingMode = null!;
    public KeyBinding developerMenu = null!;

    public KeyBinding chat = null!;

    /// <summary>Mounts the creature under the crosshair, dismounts, or leaves a vehicle.</summary>
    public KeyBinding mount = null!;

    /// <summary>Opens the shop's vehicles.</summary>
    public KeyBinding vehicles = null!;

    // While driving.
    public KeyBinding horn = null!;
    public KeyBinding lights = null!;
    public KeyBinding turnSignal = null!;
    public KeyBinding alarm = null!;
    public KeyBinding destroyVehicle = null!;

    public KeyBinding toggleHud = null!;
    public KeyBinding showPosition = null!;

    /// <summary>Hold to free the pointer for the HUD's buttons.</summary>
    public KeyBinding freePointer = null!;

    /// <summary>Goes back: closes a window, or opens the pause menu.</summary>
    public KeyBinding freeMouse = null!;

    /// <summary>Use the on-screen controls instead, by touch or with the mouse.</summary>
    public bool touchControls;

    /// <summary>The name of the key to press for an action, or the caption of the button that does the same.</summary>
    public string Describe(KeyBinding key, string buttonCaption) => key.IsBound && !touchControls ? key.DisplayName : $"\"{buttonCaption}\"";

    public static Keys Instance => instance ??= Load();

    public Vector2 Movement => new(GetAxis(right, left), GetAxis(forward, back));

    /// <summary>1 up, -1 down.</summary>
    public float VerticalAxis => GetAxis(up, down);

    static float GetAxis(KeyBinding positive, KeyBinding negative) => (positive.IsHeld ? 1 : 0) - (negative.IsHeld ? 1 : 0);

    static Keys Load()
    {
        DataReader.RegisterConverter(static node => new KeyBinding(node));
        var file = Assets.FindFile("Settings/Keys", ".yaml") ?? throw new DataException("Settings/Keys", 1, "the file is missing");
        var node = DataNode.Load(file);
        var keys = DataReader.Read<Keys>(node);
        foreach (var field in typeof(Keys).GetFields())
            if (field.FieldType == typeof(KeyBinding) && field.GetValue(keys) is null)
                throw node.Error($"no key for '{field.Name}'");
        return keys;
    }
}
