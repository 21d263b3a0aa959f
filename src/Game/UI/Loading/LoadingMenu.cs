using System.Collections;

namespace Tamberlyn.Game;

/// <summary>
/// The loading screen: a background image, a tip and a progress bar. It persists across scenes and stays visible while any wait action is pending.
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

    /// <summary>If the loading screen is visible, keeps it open until the returned object is disposed.</summary>
    public static IDisposable? KeepOpen(string request)
    {
        if (Existing is not { SceneObject.ActiveInHierarchy: true } visible)
            return null;
        visible.AddWaitAction(request);
        return new WaitAction(visible, request);
    }

    /// <summary>Shows the progress bar with a label; <paramref name="fill"/> is from 0 to 1.</summary>
    public void ShowLoadingSlider(string text, float fill)
    {
        if (!loadingSlider.Exists() || !loadingText.Exists() || !loadingProgress.Exists())
            return;
        loadingSlider.SetActive(true);
        loadingText.Value = text;
        loadingProgress.FillAmount = Math.Clamp(fill, 0, 1);
    }

    public void HideLoadingSlider() => loadingSlider.OrNull()?.SetActive(false);

    /// <summary>Begins an operation whose stages each take an equal part of the progress bar.</summary>
    public void StartStagedLoading(int stages)
    {
        currentStage = 0;
        maxStages = Math.Max(stages, 1);
    }

    /// <summary>Sets the progress of one stage, from 0 to 1. A null text keeps the current label.</summary>
    public void SetStagedProgress(string? text, int stage, float progress)
    {
        currentStage = stage;
        ShowLoadingSlider(text ?? loadingText.OrNull()?.Value ?? "", (currentStage + progress) / maxStages);
    }

    /// <summary>Shows the screen and keeps it visible until <see cref="RemoveWaitAction"/> is called with the same name.</summary>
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

    /// <summary>Hides the screen as soon as no wait action is pending.</summary>
    public void WaitToHide()
    {
        Log.D(isDebug, "");
        if (SceneObject.ActiveInHierarchy)
            StartRoutine(WaitToHideCoroutine());
    }

    /// <summary>Reloads the tips in the current language.</summary>
    public void UpdateLocalization()
    {
        Log.D(isDebug, "");
        descriptionTextList = GetTips(LocalizationManager.GetLocalizeData());
    }

    /// <summary>Each belongs to the image of the same number in Textures/Loading.</summary>
    public static string[] GetTips(LocalizationData texts) =>
        [texts.tip1, texts.tip2, texts.tip3, texts.tip4, texts.tip5, texts.tip6, texts.tip7, texts.tip8, texts.tip9, texts.tip10];

    /// <summary>Picks a random tip and its background. Only that sprite is loaded, because the game's first frame waits for it.</summary>
    public void SetLoadingView()
    {
        if (descriptionTextList.Length == 0 || !loadingImage.Exists() || !descriptionText.Exists())
            return;
        var index = Random.Shared.Next(descriptionTextList.Length);
        loadingImage.Sprite = Assets.Load<Sprite>($"Textures/Loading/tip{index + 1}");
        descriptionText.Localize(_ =>
        {
            UpdateLocalization();
            return descriptionTextList[index];
        });
    }

    protected override void OnCreate()
    {
        base.OnCreate();
        if (!IsInstance)
            return;
        Scenes.MakePersistent(SceneObject);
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

    sealed class WaitAction(LoadingMenu menu, string request) : IDisposable
    {
        public void Dispose() => menu.OrNull()?.RemoveWaitAction(request);
    }
}
