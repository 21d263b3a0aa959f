using System.Collections;

namespace Tamberlyn.Game;

/// <summary>
/// The screen of every long operation: a picture with its tip, and a bar. It stays on while named requests hold it and survives scene loads.
/// </summary>
public sealed partial class LoadingMenu : Singleton<LoadingMenu>
{
    public static bool isDebug;

    public SceneObject? loadingSlider;
    public Text? loadingText;
    public Image? loadingProgress;
    public Image? loadingImage;
    public Text? descriptionText;

    readonly HashSet<string> waitActionSet = [];
    string[] descriptionTextList = [];
    int currentStage;
    int maxStages = 1;

    /// <summary>Shows the bar with a text, filled between 0 and 1.</summary>
    public void ShowLoadingSlider(string text, float fill)
    {
        if (!loadingSlider.Exists() || !loadingText.Exists() || !loadingProgress.Exists())
            return;
        loadingSlider.SetActive(true);
        loadingText.Value = text;
        loadingProgress.FillAmount = Math.Clamp(fill, 0, 1);
    }

    public void HideLoadingSlider() => loadingSlider.OrNull()?.SetActive(false);

    /// <summary>Begins an operation whose stages share the bar equally.</summary>
    public void StartStagedLoading(int stages)
    {
        currentStage = 0;
        maxStages = Math.Max(stages, 1);
    }

    /// <summary>The progress of one stage between 0 and 1. Without a text the last one stays.</summary>
    public void SetStagedProgress(string? text, int stage, float progress)
    {
        currentStage = stage;
        ShowLoadingSlider(text ?? loadingText.OrNull()?.Value ?? "", (currentStage + progress) / maxStages);
    }

    /// <summary>Shows the view and holds it until the same request is removed.</summary>
    public void AddWaitAction(string request)
    {
        Log.D(isDebug, request);
        waitActionSet.Add(request);
        if (!SceneObject.ActiveInHierarchy)
            this.Show();
    }

    public void RemoveWaitAction(string request)
    {
        Log.D(isDebug, request);
        waitActionSet.Remove(request);
    }

    /// <summary>Hides the view as soon as nothing holds it.</summary>
    public void WaitToHide()
    {
        Log.D(isDebug, "");
        if (SceneObject.ActiveInHierarchy)
            StartRoutine(WaitToHideCoroutine());
    }

    /// <summary>Takes the tips of the current language.</summary>
    public void UpdateLocalization()
    {
        Log.D(isDebug, "");
        var texts = LocalizationManager.GetLocalizeData();
        descriptionTextList =
        [
            texts.tip1, texts.tip2, texts.tip3, texts.tip4, texts.tip5, texts.tip6, texts.tip7, texts.tip8, texts.tip9, texts.tip10,
        ];
    }

    /// <summary>Picks a tip with the picture of the same number. Only that one is read, since the first picture of the game waits for it.</summary>
    public void SetLoadingView()
    {
        if (descriptionTextList.Length == 0 || !loadingImage.Exists() || !descriptionText.Exists())
            return;
        var index = Random.Shared.Next(descriptionTextList.Length);
        loadingImage.Sprite = Assets.Load<Sprite>($"Textures/Loading/tip{index + 1}");
        descriptionText.Value = descriptionTextList[index];
    }

    protected override void OnCreate()
    {
        base.OnCreate();
        if (!IsInstance)
            return;
        Scenes.Keep(SceneObject);
        UpdateLocalization();
    }

    protected override void OnEnable()
    {
        SetLoadingView();
        base.OnEnable();
    }

    protected override void OnDisable()
    {
        HideLoadingSlider();
        base.OnDisable();
    }

    IEnumerator WaitToHideCoroutine()
    {
        while (waitActionSet.Count > 0)
            yield return Wait.EndOfFrame;
        this.Hide();
    }
}
