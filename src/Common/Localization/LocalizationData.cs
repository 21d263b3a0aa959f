namespace Tamberlyn.Common;

/// <summary>
/// The UI strings of one language. Defined in assets/Localization, with one key per field and notes for translators.
/// </summary>
public sealed class LocalizationData : EngineObject
{
    // The language itself
    public string
        localeKey = "", localeName = "", locale = "";

    // Main menu
    public string
        play = "", you = "", nickname = "", character = "", world = "", shop = "", settings = "", editor = "", loading = "",
        video = "", audio = "", control = "", support = "", account = "", save = "", create = "", advancedSettings = "", join = "",
        close = "", claim = "", select = "", reward = "", congratulations = "", watch = "", buy = "", get = "", resume = "",
        exit = "", pause = "";

    // Settings
    public string
        quality = "", brightness = "", contrast = "", saturation = "", viewDistance = "", viewAngle = "", weather = "", bloom = "",
        depth = "", shadows = "", postProcess = "", fps = "", ambient = "", ambientOcclusion = "", sound = "", music = "",
        sensitivityX = "", sensitivityY = "", autoJump = "", autoAttack = "", invertX = "", invertY = "", vibration = "",
        userAgreement = "", privacyPolicy = "", consentPolicy = "", licenses = "", officialSite = "", signInPlayGames = "",
        signInGameCenter = "", language = "", resetProgress = "", fog = "", cloudShadows = "", orthographicView = "",
        orthographicSize = "", touchScreen = "", linkCopied = "";

    // Character appearance
    public string
        body = "", clothes = "", animations = "", skins = "", eyes = "", hair = "", color = "", shirt = "", pants = "", gloves = "",
        shoes = "", cloak = "", dances = "", emotions = "", gestures = "", jokes = "", equip = "", unequip = "", equipped = "",
        purchased = "", use = "", used = "", hat = "";

    // Currencies
    public string
        gold = "", diamonds = "", keys = "", free = "", items = "", search = "";

    // Worlds
    public string
        newWorldNavigation = "", newWorldTitle = "", loadWorldNavigation = "", loadWorldTitle = "", findWorldNavigation = "",
        templateWorldNavigation = "", findWorldTitle = "", editWorldTitle = "", templateWorldTitle = "", templateWorldLoad = "",
        searchingWorld = "", notFoundWorld = "", createNewWorld = "", nameWorld = "", seedWorld = "", players = "", sizeWorld = "",
        modeWorld = "", biomeWorld = "", typeWorld = "", difficultyWorld = "", networkWorld = "",
        continueWorld = "", goBack = "", playOnline = "", createNewWorldHint = "", passwordSetBody = "",
        survivalModeHint = "", buildingModeHint = "", adventureModeHint = "", battleModeHint = "",
        serverAddress = "", serverAddressEmpty = "", serverUnreachableTitle = "", serverUnreachableBody = "",
        serverKeyTitle = "", serverKeyBody = "", serverKeyAccept = "", hostAddressHint = "",
        worldFullTitle = "", worldFullBody = "", otherVersionTitle = "", otherVersionBody = "";

    // Option values
    public string
        off = "", veryLow = "", low = "", high = "", veryHigh = "", ultra = "", small = "", middle = "", large = "", easy = "",
        medium = "", hard = "", normal = "", flat = "", mountains = "", ocean = "", hell = "", empty = "", mixedForest = "",
        steppe = "", taiga = "", forestTundra = "", tundra = "", desert = "", savannah = "", jungle = "", subtropicalForest = "",
        tropicalForest = "", survival = "", building = "", adventure = "", battle = "", online = "", offline = "", newBadge = "",
        bestBadge = "", popularBadge = "";

    // Tips on the loading screen
    public string
        tip1 = "", tip2 = "", tip3 = "", tip4 = "", tip5 = "", tip6 = "", tip7 = "", tip8 = "", tip9 = "", tip10 = "";

    // First launch
    public string
        termOfUseTitle = "", termOfUseDescription = "", agree = "";

    // Rewards
    public string
        rewardAvailable = "", rewardUnavailable = "", rewardWait = "", rateUsTitle = "", rateUsDescription = "", dailyReward = "",
        dailyRewardDescription = "", timeLeft = "", discount = "", day = "", timeReward = "", videoReward = "", getReward = "",
        yourReward = "", videoRewardDescription = "", videoRewardNotAvailable = "", luckyBox = "", freeDiamonds = "",
        dayNumber = "", nextRewardIn = "", allRewardsClaimed = "", rewardCountdown = "", adCountdown = "", closeWithoutReward = "";

    // Achievements and leaderboards
    public string
        gameServices = "", gameServicesUnavailable = "", achievementUnlocked = "", achievementRewardHint = "", achievementRewardKey = "", claimAll = "", allPlayers = "",
        today = "", thisWeek = "", allTime = "", totalScore = "", blocksPlaced = "", blocksBroken = "",
        blocksCrafted = "", noScores = "", leaderboardHint = "";

    // In the world
    public string
        levelUp = "", kill = "", died = "", yourDied = "", cameraView = "", chat = "", respawn = "", boost = "",
        respawnCountdown = "", joinWorld = "", leftWorld = "", inventory = "", craft = "", creation = "", chest = "", workbench = "",
        configBehaviour = "", configStill = "", configAreaMin = "", configAreaMax = "", configFacing = "", configLookAtMe = "", configTeleportToMe = "",
        configKillForever = "", configAnimation = "", configPose = "", configChoosePose = "", configName = "", configTakeItem = "", configSkin = "", configHairColor = "",
        showAllGoods = "", chooseGood = "", tradePrice = "", noAffordableGoods = "",
        showAllRecipes = "", halfBlockTitle = "", chooseRecipe = "", tools = "", weapons = "", armors = "",
        anvil = "", furnace = "", grinder = "", bonfire = "", alchemyTable = "", enchantmentTable = "", magicTable = "",
        categoryNatural = "", categoryBuilding = "", categoryFurniture = "", categoryInteractive = "", categoryWeapons = "", categoryFood = "",
        allItems = "", throwAll = "", throwAllQuestion = "", bedHint = "", sleepNearEnemies = "", spareArmor = "", moveStackHint = "", wearArmorHint = "", holdRepeatHint = "", durability = "", nothingFound = "",
        fishOnlyInWater = "", noFishCaught = "", noFishingUnderwater = "", fishingTooFar = "", fishCaught = "", inventoryFull = "",
        equipment = "", resources = "", other = "", itemShop = "", attention = "", trade = "", dangerWorldChange = "",
        dangerResetTitle = "", dangerResetDescription = "", localeChangeTitle = "", localeChangeDescription = "";

    // Dialog buttons and common words
    public string
        ok = "", yes = "", no = "", cancel = "", random = "", warning = "", error = "", units = "", enchantLevel = "", build = "",
        buildingTemplates = "";

    // Camera and controls
    public string
        firstPersonView = "", thirdPersonView = "", controlsSize = "", controlsType = "", controlsTransparency = "", littleSize = "",
        mediumSize = "", bigSize = "", joystickControl = "", buttonsControl = "", crosshair = "";

    // Market
    public string
        youEarned = "", market = "", worlds = "", buildings = "", textures = "", featured = "", marketEmpty = "", vehiclesEmpty = "",
        relatedProducts = "", commonBox = "", rareBox = "", epicBox = "", luckyBoxEmpty = "";

    // Causes of death, adventure mode restrictions
    public string
        diedFromHunger = "", diedFromPoison = "", diedFromThirst = "", diedFromWater = "", diedFromFalling = "", diedFromFire = "",
        diedFromLava = "", stuckRespawn = "", cantHitBlockAdventure = "", cantBuildBlockAdventure = "", cantHitCreatureAdventure = "",
        cantHitPlayerAdventure = "", cantHitCharacterAdventure = "";

    // Connection and other dialogs
    public string
        playerNotAnswering = "", dialogTitlePingDisconnect = "", dialogTitleAfkDisconnect = "", dialogTitleServerNotValidDisconnect = "",
        dialogTitleServerShutdownDisconnect = "", dialogTitleRoomExist = "", dialogTitleRoomNotExist = "", dialogTitleTryAgain = "",
        dialogTitleNeedDownload = "", dialogTitleQuestCompleted = "", dialogTitleAllQuestsCompleted = "", questsBeginAgain = "",
        dialogDescriptionPingDisconnect = "", dialogDescriptionAfkDisconnect = "", dialogDescriptionServerNotValidDisconnect = "",
        dialogDescriptionServerShutdownDisconnect = "", dialogDescriptionRoomExist = "", dialogDescriptionRoomNotExist = "",
        dialogDescriptionTryAgain = "", dialogDescriptionWorldNameExist = "", dialogDescriptionNeedDownload = "",
        dialogTitleStarterPack = "", dialogNicknameDescription = "", dialogNoConnectionTitle = "", dialogNoConnectionDescription = "";

    // Quests
    public string
        quests = "", questPointers = "", questHintBreak = "", questHintBreakTouch = "", questHintAttack = "", questHintAttackTouch = "",
        questHintCraft = "", questHintCraftTouch = "", questHintStation = "", questHintStationTouch = "", questHintFirst = "", questHintPlace = "",
        questHintPlaceTouch = "", questHintConsume = "", questHintConsumeTouch = "", questHintOpenList = "", questHintBackpack = "", questHintBackpackTouch = "", questsIntroList = "",
        questsIntroRewards = "", questsIntroPointers = "", questDigDirt = "", descriptionQuestDigDirt = "", questBuildWalls = "",
        descriptionQuestBuildWalls = "", questStockWood = "", descriptionQuestStockWood = "", questMorePlanks = "",
        descriptionQuestMorePlanks = "", questCreateDoor = "", descriptionQuestCreateDoor = "", questPlaceDoor = "",
        descriptionQuestPlaceDoor = "", questMineCoal = "", descriptionQuestMineCoal = "", questCreateTorch = "",
        descriptionQuestCreateTorch = "", questHuntLeather = "", descriptionQuestHuntLeather = "", questStockStone = "",
        descriptionQuestStockStone = "",
        questTitle = "", quest1ChopWood = "", descriptionQuest1ChopWood = "", quest2CreatePlanks = "",
        descriptionQuest2CreatePlanks = "", quest3CreateWorkbench = "", descriptionQuest3CreateWorkbench = "",
        quest4PlaceWorkbench = "", descriptionQuest4PlaceWorkbench = "", quest5CreateStick = "", descriptionQuest5CreateStick = "",
        quest6CreateSword = "", descriptionQuest6CreateSword = "", quest7HuntMeat = "", descriptionQuest7HuntMeat = "",
        quest8CreateBonfire = "", descriptionQuest8CreateBonfire = "", quest9PlaceBonfire = "", descriptionQuest9PlaceBonfire = "",
        quest10RoastMeat = "", descriptionQuest10RoastMeat = "", quest11EatMeat = "", descriptionQuest11EatMeat = "",
        quest12CreateFlask = "", descriptionQuest12CreateFlask = "", quest13FillFlask = "", descriptionQuest13FillFlask = "",
        quest14DrinkFlask = "", descriptionQuest14DrinkFlask = "", quest15CreateShovel = "", descriptionQuest15CreateShovel = "",
        quest16CreatePickaxe = "", descriptionQuest16CreatePickaxe = "", quest17MineStone = "", descriptionQuest17MineStone = "",
        quest18CreateFurnace = "", descriptionQuest18CreateFurnace = "", quest19PlaceFurnace = "",
        descriptionQuest19PlaceFurnace = "", quest20MineIronOre = "", descriptionQuest20MineIronOre = "", quest21RefineIronBar = "",
        descriptionQuest21RefineIronBar = "", quest22CreateIronSword = "", descriptionQuest22CreateIronSword = "",
        quest23CreatePaper = "", descriptionQuest23CreatePaper = "", quest24CreateBook = "", descriptionQuest24CreateBook = "",
        quest25HuntEye = "", descriptionQuest25HuntEye = "", quest26CreateMagicBook = "", descriptionQuest26CreateMagicBook = "",
        quest27CreateEnchantmentTable = "", descriptionQuest27CreateEnchantmentTable = "", quest28MineLapisLazuri = "",
        descriptionQuest28MineLapisLazuri = "", quest29CreateGrinder = "", descriptionQuest29CreateGrinder = "",
        quest30CarveLapisLazuri = "", descriptionQuest30CarveLapisLazuri = "", quest31EnchantIronSword = "",
        descriptionQuest31EnchantIronSword = "", quest32PlaceEnchantmentTable = "", descriptionQuest32PlaceEnchantmentTable = "",
        quest33PlaceGrinder = "", descriptionQuest33PlaceGrinder = "";

    // Buildings
    public string
        cantBuildWhileMounted = "", thisBlockNeedAttachment = "", cantUseWhileBuildingIsActive = "", finish = "", blocksList = "",
        notEnoughCurrency = "", youGotIt = "", notEnoughResources = "", ingredientsMissing = "", lowLevel = "", buildingAvailableOnLevel = "", level = "",
        reachLevelNotification = "", unlockedManualBuildingsDescription = "", newBuilding = "", cantBuildFinishCurrent = "",
        cantBuildHere = "", fitsTurned = "", worldEnds = "", swimUpNow = "", basicCategory = "", decorativeCategory = "", statueCategory = "", fantasyCategory = "",
        futureCategory = "", shipsCategory = "", industrialCategory = "", entertainmentCategory = "", transportCategory = "",
        arenaCategory = "", defensiveCategory = "", mansionCategory = "", raiseBuilding = "", lowerBuilding = "", buildHere = "",
        walkToMoveBuilding = "", dragToRotate = "", totalBlocks = "", placeMarkedBlock = "", abandonBuildingQuestion = "",
        buildingCompleted = "", builderStandard = "", builderFill = "", builderClearBox = "", builderFillAndClear = "";

    // Chat and friends
    public string
        voiceChatEnabled = "", voiceChatDisabled = "", settingsVoiceChat = "", microphone = "", noMicrophone = "", noPassword = "", tooFrequentRequests = "",
        addToFriends = "", removeFriend = "", accept = "", reject = "", mute = "", unmute = "", sendPrivateMessage = "",
        blockPlayer = "", unblockPlayer = "";

    // Power-ups
    public string
        powerUpsTitle = "", cantUsePowerUpTitle = "", cantUseByTimer = "", cantUseByActive = "";

    // World loading
    public string
        generatingChunks = "", waitingForBaseSnapshot = "", waitingForWorldProperties = "", populatingBlocks = "",
        populatingBlocksMeta = "", applyingData = "";

    // Time unit abbreviations
    public string
        hoursShort = "", minutesShort = "", secondsShort = "";

    // World generation options
    public string
        trees = "", plants = "", animals = "", structures = "", caves = "", ores = "", water = "", bots = "";

    // Consent
    public string
        consentTitle = "", consentBodyTitle = "", consentBodyDescription = "", consentOkButton = "", consentCancelButton = "";

    // Purchases
    public string
        dialogSuccessTitle = "", dialogConfirmPurchaseTitle = "", dialogConfirmPurchaseMapDescription = "",
        craftNotEnoughLevelMessage = "", dialogRewardVideoNotLoadedTitle = "", dialogRewardVideoNotLoadedDescription = "",
        dialogRewardVideoNotLoadedButton = "", dialogExitTitle = "", dialogExitDescription = "", dialogOpenContentTitle = "",
        dialogOpenContentDescription = "", dialogPurchaseSuccessTitle = "", dialogPurchaseSuccessItemDescription = "",
        dialogAppliedSuccessTextureDescription = "", dialogDeleteWorldDescription = "", dialogUserAuthenticated = "",
        dialogUserNotAuthenticated = "", dialogUserFailedAuthenticated = "";

    // Passwords
    public string
        password = "", passwordEnterBody = "", passwordCreateBody = "", passwordIncorrectTitle = "", passwordIncorrectBody = "",
        buildingMode = "", more = "", next = "";

    // Tutorial
    public string
        cameraTutorial = "", joystickTutorial = "", jumpTutorial = "", pauseTutorial = "", characterTutorialDialog = "",
        worldTutorialDialog = "", marketTutorialDialog = "", endTutorialDialog = "", modesTutorialDescription = "",
        marketTutorialDescription = "", biomesTutorialDescription = "", creaturesTutorialDescription = "", modes = "", biomes = "",
        creatures = "", characters = "", fishes = "", birds = "", helloTitle = "", welcomeTitle = "", welcomeDescription = "",
        download = "", generation = "", constructor = "", startGameItemMenuDialog = "", startGameBuildingMenuDialog = "",
        leaveWorldToCreateNewWorldDialog = "", manualBuildingMenu = "", cloudUnavailable = "", worldUnavailable = "";

    // Structure builder
    public string
        builderUndo = "", builderRedo = "", builderRemove = "", builderBuildAndRemove = "", builderRotate = "",
        builderPivot = "", builderGrid = "", builderMove = "", builderMoveAcross = "", builderMoveUp = "",
        builderMoveDown = "", builderInvertY = "", builderInteract = "", builderReset = "", builderClear = "",
        builderHintDrag = "", builderHintLook = "", builderHintFly = "", builderHintHeight = "", builderAttachmentTip = "",
        builderOnFloor = "", builderOnWall = "", experienceAmount = "",
        builderNew = "", builderOpen = "", builderOpenMessage = "", builderListMessage = "", builderListEmpty = "",
        builderSaveTitle = "", builderSaveMessage = "", builderSaveFailed = "", builderUnsavedTitle = "", builderUnsavedMessage = "",
        builderDeleteQuestion = "", builderEmpty = "", builderInvalidName = "", builderOverwrite = "";

    // Startup and tutorial steps
    public string
        loadingAnalyticsData = "", loadingTermOfUseData = "", loadingConsentData = "", loadingAppTransparentTrackingData = "",
        loadingPartnersData = "", loadingGameData = "", loadingSceneData = "", loadingNotificationData = "", loadingServicesData = "",
        saveFileIsBusy = "", tutorialDragToMoveManual = "", tutorialClickTransparentBlock = "", tutorialBuildInstant = "",
        tutorialOpenInventory = "", tutorialChooseBlock = "", tutorialPlaceInBar = "", tutorialBuildBlock = "",
        tutorialDestroyBlockNoCreative = "", tutorialDestroyBlockCreative = "", tutorialOpenBuildings = "", tutorialChooseWell = "",
        tutorialPlaceWell = "", tutorialSelectInput = "", tutorialSelectSkin = "", tutorialApplySkin = "", tutorialCategoryEyes = "",
        tutorialSelectEyes = "", tutorialApplyEyes = "", tutorialCloseCustomization = "", tutorialCreateWorld = "",
        tutorialPlayWorld = "", tutorialConfirmSkip = "", tutorialQuest1 = "", tutorialQuest2 = "", openCraftTutorial = "",
        chooseRecipeTutorial = "", pressCraftTutorial = "",
        skipTutorial = "", cameraTutorialKeys = "", joystickTutorialKeys = "", jumpTutorialKeys = "",
        openCraftTutorialKeys = "", tutorialBuildBlockKeys = "", tutorialDestroyBlockKeys = "", tutorialOpenBuildingsKeys = "",
        tutorialPlaceWellKeys = "", tutorialClickTransparentBlockKeys = "", tutorialBuildInstantKeys = "";

    // Players
    public string
        leaderboard = "", achievements = "", share = "", rate = "", skip = "", forbiddenWordUse = "", muted = "", unmuted = "", mount = "",
        vehicleSpeed = "", vehicleDurability = "", vehicleHorn = "", vehicleLights = "", vehicleSignal = "", vehicleAlarm = "",
        vehicleLeave = "", vehicleDestroy = "", vehicleDrive = "", vehicleSteer = "", vehicleClimb = "", vehicleNoRoom = "", packNoSpace = "",
        dismount = "", playersList = "", friendsList = "", requestsList = "", blockedList = "", addFriend = "", sendMessage = "",
        chatPlaceholder = "", nobodyHere = "", friendsHint = "", clearLists = "", clearListsQuestion = "", clearScript = "",
        waveHand = "", friends = "", continueText = "", singleplayer = "", multiplayer = "", noDescription = "", pets = "", petProtects = "",
        transport = "", spawn = "", youBanned = "", addons = "", turnOff = "", turnOn = "", soon = "", completed = "", claimed = "",
        addonAppliesLater = "", addonForNewWorlds = "",
        mainLuckyBlockPrize = "", doubleRewardDescription = "", claimNow = "", tryNow = "", settingsChanged = "",
        settingsRestartDescription = "", notificationDailyRewardTitle = "", notificationDailyRewardDescription = "";

    // Key bindings
    public string
        hintWalk = "", hintJump = "", hintHit = "", hintUse = "", hintFreePointer = "", holdKey = "", hintPause = "", hintSprint = "", hintCrouch = "",
        hintFly = "", hintDrop = "", hintPick = "", hintPassTime = "", hintConfigure = "", hintWave = "", hintToggleHud = "", hintPosition = "",
        worldMap = "", microphoneButton = "", voiceChatButton = "",
        keysNone = "", commandBlockTitle = "", commandBlockExamples = "", commandEndsQuests = "", commandRefused = "",
        chatPlayerLeft = "", youKicked = "", leaveEndsForAll = "", nowMorning = "", nowDay = "", nowEvening = "", nowNight = "",
        saveFailedTitle = "", saveFailedRetry = "", saveFailedLeave = "", saveDamaged = "", saveDamagedUseBackup = "", saveFromNewerGame = "",
        saveUnreadable = "", saveEntriesMissing = "", savedWorldsTitle = "",
        mouseLeft = "", mouseRight = "", mouseMiddle = "", mouseBack = "", mouseForward = "";

    // Playing together
    public string
        playerSpeaks = "", chestInUse = "", belongsTo = "", tamedWith = "", rideHint = "", noRidingInWater = "", healedWith = "", alreadyEnchanted = "", itemsLeftBehind = "", homeBed = "", alreadyPlanted = "", grownToday = "", grownTomorrow = "", grownInDays = "", placeTaken = "", stillAwake = "", playersInBed = "", friendAsks = "", friendRequestSent = "", friendAdded = "", madeAdmin = "", adminUntilLeaving = "",
        serverRestarting = "", serverStopped = "", joinedElsewhere = "",
        removedForChanges = "", removedForSlowLoading = "", playerRecordUnreadable = "", worldNotFound = "", worldNotOpen = "", noBrowser = "", serverFull = "", tooManyFromAddress = "", tooManyPasswords = "",
        worldNameTaken = "";

    // Errors
    public string
        dialogNeedCurrencyTitle = "", retry = "", quit = "", startFailedDescription = "", fileDamagedDescription = "";
}
