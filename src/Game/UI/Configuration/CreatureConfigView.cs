using System.Globalization;

namespace Tamberlyn.Game;

/// <summary>
/// A builder's panel for staging one creature or villager. Edits apply at once, except for the area, the facing and the kill-forever flag,
/// which are written when the panel closes.
/// </summary>
public sealed partial class CreatureConfigView : Component
{
    const int RightButton = 1;

    /// <summary>How far before the player a creature is put that is called to them, in blocks.</summary>
    const float BringDistance = 2;

    /// <summary>The kill-forever flags before their first edit. They live in an asset that all worlds share.</summary>
    static (bool Creatures, bool Characters)? defaultKillFlags;

    /// <summary>Null while closed, and in a preview.</summary>
    Settings? target;
    string? lastAnimationId;

    /// <summary>The clips in the drop-down, after its prompt.</summary>
    string[] clipNames = [];

    /// <summary>The click that opens the panel must not close it.</summary>
    int openedFrame;

    CharacterSettings? Villager => target as CharacterSettings;

    [ModuleInitializer]
    internal static void ResetOnWorldEnd() => WorldLifetime.Ended += static () =>
    {
        if (defaultKillFlags is { } flags)
            (WorldData.Instance!.isDieForeverCreature, WorldData.Instance.isDieForeverCharacter) = flags;
        defaultKillFlags = null;
    };

    /// <summary>Links the panel and fills its controls. The caller shows it.</summary>
    public void Open(Creature creature) => Open(new CreatureSettings(creature), _ => creature.CreatureData.GetTranslatedTitle());

    /// <inheritdoc cref="Open(Creature)"/>
    public void Open(Character character)
    {
        Open(new CharacterSettings(character), _ => character.data.GetTranslatedTitle());
        npcNameInput.SetSilently(Villager!.Model.GetNickLabel());
        RedrawSkinInputs();
    }

    public void Hide() => SceneObject.SetActive(false);

    public void Fill(Vector3Int min, Vector3Int max, float facing, bool isKilledForever)
    {
        foreach (var (input, value) in minInputs.Concat(maxInputs).Zip([min.X, min.Y, min.Z, max.X, max.Y, max.Z]))
            SetNumber(input, value);
        SetNumber(rotationInput, (int)facing);
        killForeverToggle.SetSilently(isKilledForever);
    }

    protected override void OnFrame()
    {
        if (target is null)
            return;
        if (!target.Agent.HasEntity || target.Agent.isDead || Time.Frame != openedFrame && Input.MouseDown(RightButton))
            Hide();
        else
            currentBehaviourText.Value = target.BehaviourName;
    }

    protected override void OnDisable()
    {
        if (target is null)
            return;
        target.Agent.isBeingEdited = false;
        if (target.Agent.HasEntity && WorldEntity.IsGameReady)
            Save(target);
        target = null;
    }

    static void SetNumber(InputField input, int value) => input.SetSilently(value.ToString(CultureInfo.InvariantCulture));

    static int? ParseNumber(string text) => int.TryParse(text, NumberStyles.Integer, CultureInfo.InvariantCulture, out var value) ? value : null;

    /// <summary>One field without a number makes the whole corner zero.</summary>
    static Vector3Int ReadCorner(InputField[] inputs) => Array.ConvertAll(inputs, static input => ParseNumber(input.Text)) is [{ } x, { } y, { } z] ? new(x, y, z) : default;

    void Open(Settings settings, TextSource caption)
    {
        Hide();
        (target, openedFrame) = (settings, Time.Frame);
        settings.Agent.isBeingEdited = true;
        title.Localize(caption);
        npcAdditionalSettings.SetActive(settings is CharacterSettings);
        Fill(settings.Area.Min, settings.Area.Max, settings.Agent.RotationY, settings.IsKilledForever);
        ShowAnimationMode(settings.IsPosed);
    }

    void Save(Settings settings)
    {
        defaultKillFlags ??= (WorldData.Instance!.isDieForeverCreature, WorldData.Instance.isDieForeverCharacter);
        settings.Area = (ReadCorner(minInputs), ReadCorner(maxInputs));
        settings.IsKilledForever = killForeverToggle.IsOn;
        settings.Agent.RotationY = Angles.Wrap(ParseNumber(rotationInput.Text) ?? 0);
        settings.SyncTransform();
    }

    /// <summary>The first entry of the drop-down is a prompt, so that every clip can be chosen.</summary>
    public void ShowAnimationMode(bool isPosed, IEnumerable<string> clips)
    {
        lastAnimationId = null;
        poseAnimatorMode.SetActive(isPosed);
        normalAnimatorMode.SetActive(!isPosed);
        clipNames = [.. clips.Distinct().Order(StringComparer.Ordinal)];
        LocalizationText.Bind(animationsDropdown.SceneObject, texts => animationsDropdown.SetOptions([texts.configChoosePose, .. clipNames.Select(ActionNames.Instance.GetClip)]));
        animationsDropdown.SetSilently(0);
    }

    void ShowAnimationMode(bool isPosed) => ShowAnimationMode(isPosed, target?.Clips.Select(static clip => clip.Name) ?? []);

    void OnNormalMode()
    {
        target?.SetPose(null);
        ShowAnimationMode(isPosed: false);
    }

    void OnClipChosen(int index)
    {
        if (index > 0)
            target?.SetPose(lastAnimationId = clipNames[index - 1]);
    }

    void OnPlay()
    {
        if (lastAnimationId is null)
            target?.SetPaused(false);
        else
            target?.SetPose(lastAnimationId);
    }

    void OnPause()
    {
        if (target is { IsPosed: true })
            target.SetPaused(true);
    }

    void LookAtMe()
    {
        if (target is null || PlayerEntity.Instance is not { } player)
            return;
        target.Agent.RotateAt(player.Transform.Position - target.Agent.Position);
        target.SyncTransform();
        SetNumber(rotationInput, (int)target.Agent.RotationY);
    }

    void TeleportToMe()
    {
        if (target is null || PlayerEntity.Instance is not { } player)
            return;
        var offset = player.Transform.Forward * BringDistance;
        var hasRoom = Agent.IsLineFree(player.EyePosition, player.EyePosition + offset);
        target.Agent.Position = target.Agent.targetPoint = Agent.ClampToWorld(player.Transform.Position + (hasRoom ? offset : -offset));
        target.Agent.TryLeaveBlocks();
        target.Agent.ClearPath();
        target.SyncTransform();
    }

    /// <param name="index">Null keeps the current one; -1 leaves the part out.</param>
    void SetSkinIndex(int slot, int? index)
    {
        if (Villager is not { } villager)
            return;
        var skinIds = villager.Model.GetSkinIndexes();
        skinIds[slot] = Math.Clamp(index ?? skinIds[slot], -1, GameDataBase.Instance.SkinsCount[slot] - 1);
        villager.SetLook(skinIds);
        RedrawSkinInputs();
    }

    void RedrawSkinInputs()
    {
        foreach (var (input, index) in skinInputs.Zip(Villager!.Model.GetSkinIndexes()))
            SetNumber(input, index);
    }
}
