using System.Collections;

namespace Tamberlyn.Game;

/// <summary>The lobby's product carousel. It advances on a timer or a swipe, and raises <see cref="ProductChosen"/> on a tap.</summary>
public sealed class ImagePageView : Singleton<ImagePageView>, IPointerDown, IPointerUp
{
    public static bool isDebug;

    /// <summary>Seconds until the next page.</summary>
    public float autoScrollTime = 5;

    /// <summary>In pixels; a shorter drag counts as a tap.</summary>
    public float swipeThreshold = 10;

    public Image _image = null!;
    public Text? titleText;
    public Sprite? inactiveSprite;
    public Sprite? activeSprite;

    /// <summary>The template of the page indicator dots.</summary>
    public Template pageProto = null!;
    public RectTransform pagesHolder = null!;

    /// <summary>Raised with the product that was pressed.</summary>
    public event Action<BaseGameProductData>? ProductChosen;

    readonly List<Image> pageIndicators = [];
    BaseGameProductData[] _data = [];
    int currentIndex;
    Vector2 swipeStart;
    Routine? autoSwipeCoroutine;

    /// <summary>Fills the carousel, starting at a random product.</summary>
    public void Init()
    {
        var products = GameDataBase.Instance.imagePageViewDataList;
        if (products.Count == 0)
        {
            Log.D(isDebug, "The GameDataBase.ImagePageViewDataList is empty or null.");
            return;
        }
        var first = Random.Shared.Next(products.Count);
        _data = [.. products[first..], .. products[..first]];
        foreach (var _ in _data)
            pageIndicators.Add(pageProto.Instantiate(pagesHolder).Get<Image>()!);
        currentIndex = 0;
        ShowPage();
        StartAutoSwipe();
    }

    public void StartAutoSwipe()
    {
        if (autoSwipeCoroutine is null or { IsDone: true } && SceneObject.ActiveInHierarchy)
            autoSwipeCoroutine = StartRoutine(AutoSwipe());
    }

    public void StopAutoSwipe()
    {
        autoSwipeCoroutine?.Stop();
        autoSwipeCoroutine = null;
    }

    public void UpdateCurrentIndex(int step)
    {
        if (_data.Length == 0)
            return;
        currentIndex = (_data.Length + step + currentIndex) % _data.Length;
        ShowPage();
    }

    public void OnPointerDown(PointerEvent pointer)
    {
        swipeStart = pointer.Position;
        StopAutoSwipe();
    }

    public void OnPointerUp(PointerEvent pointer)
    {
        var swipeDistance = swipeStart.X - pointer.Position.X;
        if (Math.Abs(swipeDistance) > swipeThreshold)
            UpdateCurrentIndex(Math.Sign(swipeDistance));
        else if (_data.Length > 0)
            ProductChosen?.Invoke(_data[currentIndex]);
        StartAutoSwipe();
    }

    protected override void OnEnable()
    {
        base.OnEnable();
        if (_data.Length > 0)
            StartAutoSwipe();
    }

    void ShowPage()
    {
        _image.Sprite = _data[currentIndex].icon;
        titleText?.Localize(_ => _data[currentIndex].title.Get());
        for (var i = 0; i < pageIndicators.Count; i++)
            pageIndicators[i].Sprite = i == currentIndex ? activeSprite : inactiveSprite;
    }

    IEnumerator AutoSwipe()
    {
        var wait = Wait.UnscaledSeconds(autoScrollTime);
        while (true)
        {
            yield return wait;
            UpdateCurrentIndex(1);
        }
    }
}
