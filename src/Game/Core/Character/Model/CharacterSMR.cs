namespace Tamberlyn.Game;

/// <summary>The model of a villager or bot: its look, name label, held item and lighting. It is hidden beyond the draw distance.</summary>
public sealed partial class CharacterSMR : Component
{
    public const string TemplatePath = "Prefabs/Characters/Person";

    const string AnimationsPath = "Animations/villager";
    const float LabelHeight = 1.95f;

    /// <summary>Null on a bot.</summary>
    public CharacterData? data;
    public PlayerRenderData renderData = null!;
    public Text nickLabel = null!;
    public Transform handTr = null!;

    /// <summary>Hides the label, and keeps the model shown or hidden as it is.</summary>
    public bool isDead;

    internal AgentTint tint = null!;
    SceneObject? heldModel;
    ModelLight? recordedLight;

    public bool isModelTurnedOn { get; private set; } = true;

    /// <summary>It has a look. Until then it is neither shown, hidden nor lit by itself.</summary>
    public bool isInitialized { get; private set; }

    public Animator Animator => renderData.Figure.Animator!;

    /// <summary>Fades the name label with the distance.</summary>
    public PlayerLabel Label { get; private set; } = null!;

    public BaseData? ItemInHand { get; private set; }

    public static void RegisterTemplate() => Template.Register(TemplatePath, static () =>
    {
        var root = new SceneObject("Model");
        var model = root.Add<CharacterSMR>();
        var renderData = model.renderData = new PlayerRenderData(root.Transform);
        model.Animator.Controller = Assets.Load<AnimatorController>(AnimationsPath);
        GroundShadow.AddTo(renderData.Figure, new(1.1f));
        model.handTr = new SceneObject("HandHolder", renderData.Figure.FindBone("RightGrip")).Transform;
        model.nickLabel = PlayerNick.BuildLabel(root.Transform, LabelHeight, out var fader);
        (model.Label, model.tint) = (fader, new AgentTint(model.SetSkinLight, renderData.SetShader));
        SetLayerTexture(renderData.hatRenderer, null);
        model.InitDefaultModel();
        return root;
    });

    /// <summary>A model with its feet at the parent's origin.</summary>
    public static CharacterSMR Build(Transform parent) => Assets.Load<Template>(TemplatePath)!.Instantiate(parent).Get<CharacterSMR>()!;

    /// <summary>Gives it the look, item and title of a kind of villager.</summary>
    public void Init(CharacterData characterData)
    {
        data = characterData;
        if (data.isRandomSkin)
            RandomizeModel(data.randomLook);
        else
            InitSpecifiedModelShortest();
        SetLayerTexture(renderData.hatRenderer, GameDataBase.Instance.hatTextureList.ElementAtOrDefault(data.hatId));
        TryShowItemInHand();
        InitNickLabel(data);
        isInitialized = true;
    }

    /// <summary>Like <see cref="Init"/>, but a kind with a random look stays hidden until <see cref="InitNetworkModel"/>.</summary>
    public void NetworkInit(CharacterData characterData)
    {
        Init(characterData);
        isInitialized = !characterData.isRandomSkin;
        ShowModel(isInitialized);
    }

    public void InitNetworkModel(int[] indexes)
    {
        ShowModel(true);
        SetSkinFromIndexes(indexes);
        isInitialized = true;
    }

    public void SetNickLabel(string text) => nickLabel.Value = text;

    public string GetNickLabel() => nickLabel.Value;

    public void InitNickLabel(CharacterData characterData) => SetNickLabel(characterData.GetTranslatedTitle());

    public void ShowModel(bool value)
    {
        if (!isDead && value != isModelTurnedOn)
            SetVisibleMesh(value);
    }

    public void SetVisibleMesh(bool value) => renderData.Figure.SceneObject.SetActive(isModelTurnedOn = value);

    /// <summary>Null empties the hand.</summary>
    public void SetItemInHand(BaseData? item)
    {
        if (item == ItemInHand)
            return;
        Destroy(heldModel);
        (ItemInHand, heldModel) = (item, item is null ? null : HeldModel.Build(item, isEnchanted: false, handTr, isFirstPerson: false));
        Animator.SetBool("IsHolding", item is not null);
        if (recordedLight is { } light)
            SlotModel.SetLight(heldModel, light);
    }

    public void TryShowItemInHand()
    {
        if (data?.itemInHand is { } item)
            SetItemInHand(item);
    }

    public void ReleaseItemFromHand() => SetItemInHand(null);

    public void ReloadShader() => tint.ReloadShader();

    public void SetSkinLight(ModelLight light)
    {
        if (light == recordedLight)
            return;
        recordedLight = light;
        renderData.SetLight(light);
        SlotModel.SetLight(heldModel, light);
    }

    protected override void OnFrame()
    {
        if (!isInitialized)
            return;
        var position = Transform.Position;
        var distanceSq = LocalPlayer.Instance is { } player ? Vector3.DistanceSquared(position, player.CachedPos) : float.MaxValue;
        var isNear = distanceSq < WorldConstants.SqrRadiusDrawBlock;
        ShowModel(isNear);
        Label.SceneObject.SetActive(!isDead && !CharacterSystem.HideCharacterNicks && distanceSq < Label.AppearDistance * Label.AppearDistance);
        if (isNear)
            tint.Update(Vector3Int.CellOf(position + Vector3.UnitY));
    }
}
