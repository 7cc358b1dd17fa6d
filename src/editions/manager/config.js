/* Settings of this deployment. The application reads them when it needs them: edit and reload, no build. */

// Dispatch command services. An address may be absolute or, as here, on this page's own server.
serviceURL = '/service.aspx'
URLNp = '/line.aspx'
bus_query = '/station.aspx'
trustedServiceOrigins = [] // origins that may replace these from a page address; empty: any http(s) address

// Envelope of each command service. Ids arrive with the login and the page address.
Server = { head: { cmd: '', server_id: '', user_id: '', session_id: '', version: 'android:1.0.0', isCompress: false } }
NPSERVER = { head: { cmd: '', server_id: '', user_id: '', session_id: '', version: 'android:1.0.0', isCompress: false } }
LineServer = { head: { cmd: '', server_id: '', user_id: '', session_id: '', version: 'android:2.1.23', isCompress: false } }
testServer = { head: { cmd: '', server_id: '', user_id: '', isCompress: false } }
DriverServer = { head: { cmd: '', server_id: '', user_id: '', driver_id: '', isCompress: false } }
kqDetailServerId = ''
kqDetailUserId = ''

// ERP service: base address, '' for this page's own server
ErpBaseUrl = ''
erpServerId = ''
access_token = ''

// Map and positions in degrees
mapKey = '' // of the map service
mapServiceURL = '/phone/map.js' // without a key: module that draws the maps
mapDefaultCentre = [115.55, 28.06] // where a map opens that has nothing to show
nearStationPosition = undefined
clockDefaultPosition = undefined
kmh = undefined

// What the product says of its operator
productName = '公交移动办公'
operatorName = '本公司'
registrationPhone = ''
sampleAccount = ''
serviceAgreement = '' // the operator's own text; empty: a neutral one
menuIconBaseUrl = ''
logoURL = ''
