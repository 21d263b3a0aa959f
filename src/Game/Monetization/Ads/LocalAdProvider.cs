namespace Tamberlyn.Game;

/// <summary>Plays the game's own tips as interstitials and rewarded videos, so that video rewards work offline. It has no other kinds of ad.</summary>
sealed class LocalAdProvider : IAdProvider
{
    Action<AdType, AdEvent>? onEvent;

    public Task<string?> Start(Action<AdType, AdEvent> onEvent)
    {
        this.onEvent = onEvent;
        return Task.FromResult(AdVideoView.HasContent ? null : "The loading screen's images are missing");
    }

    public bool IsReady(AdType type) => type is AdType.Interstitial or AdType.Rewarded && SceneObject.FindFirst<AdVideoView>() is null;

    public void Load(AdType type) => onEvent?.Invoke(type, IsReady(type) ? AdEvent.Loaded : AdEvent.Failed);

    public void Show(AdType type)
    {
        if (!IsReady(type))
        {
            onEvent?.Invoke(type, AdEvent.Failed);
            return;
        }
        var isRewarded = type == AdType.Rewarded;
        var view = AdVideoView.Show(isRewarded, onClosed: isWatched =>
        {
            if (isWatched && isRewarded)
                onEvent?.Invoke(type, AdEvent.Completed);
            onEvent?.Invoke(type, AdEvent.Closed);
        });
        // A world loads behind an interstitial. A rewarded video ends with the scene that offered the reward.
        if (!isRewarded)
            Scenes.MakePersistent(view.SceneObject);
        onEvent?.Invoke(type, AdEvent.Opened);
    }

    /// <summary>There are no banners to show.</summary>
    public void SetBannerVisible(bool isVisible) { }

    public async Task<AdConsentStatus> RequestConsent()
    {
        await ConsentDialog.Ask();
        return ConsentDialog.IsUserConsentAgree() ? AdConsentStatus.Obtained : AdConsentStatus.Declined;
    }
}
